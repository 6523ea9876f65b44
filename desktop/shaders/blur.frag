in vec2 uv;
out vec4 color;
uniform sampler2D image;
uniform vec2 direction;   // one pixel along

void main() {
    float weights[5] = float[5](0.227, 0.194, 0.121, 0.054, 0.016);
    vec3 sum = texture(image, uv).rgb * weights[0];
    for (int i = 1; i < 5; i++)
        sum += (texture(image, uv + direction * float(i)).rgb + texture(image, uv - direction * float(i)).rgb) * weights[i];
    color = vec4(sum, 1.0);
}
