in vec2 uv;
out vec4 color;
uniform sampler2D picture;
uniform vec2 direction;   // one pixel along

void main() {
    float weights[5] = float[5](0.227, 0.194, 0.121, 0.054, 0.016);
    vec3 sum = texture(picture, uv).rgb * weights[0];
    for (int i = 1; i < 5; i++)
        sum += (texture(picture, uv + direction * float(i)).rgb + texture(picture, uv - direction * float(i)).rgb) * weights[i];
    color = vec4(sum, 1.0);
}
