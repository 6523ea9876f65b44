#include scene
#include output

in vec3 place;
in vec3 outwards;
in vec4 paint;
out vec4 color;

void main() {
    vec3 n = normalize(outwards);
    float rim = pow(max(1.0 - abs(dot(n, normalize(camera.xyz - place))), 0.0), 2.0);
    float band = smoothstep(0.8, 1.0, sin(n.y * 16.0 + camera.w * 1.4));
    color = asPainted(mix(paint.rgb, vec3(1.0), rim * 0.6), paint.a * (0.12 + 0.7 * rim + 0.1 * band));
}
