// What is brighter than white, for the bloom.
in vec2 uv;
out vec4 color;
uniform sampler2D image;

void main() {
    vec3 light = min(texture(image, uv).rgb, vec3(8.0));
    color = vec4(light * smoothstep(1.5, 3.5, max(light.r, max(light.g, light.b))), 1.0);
}
