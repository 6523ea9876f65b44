#include scene
#include output

in vec2 at;
flat in vec3 light;
out vec4 color;

void main() {
    float near = max(0.0, 1.0 - dot(at, at));
    // Added to a dark sea as light, the pure colour of a flame would look red.
    vec3 warm = mix(light, light.rrr, 0.25);
    color = vec4(asPainted(warm * near * near * near, 1.0).rgb, 0.0);
}
