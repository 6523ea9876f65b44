// Foam and dust: lit from all sides alike, so that they are white by day and don't glow at night.
#include scene
#include instance

out vec4 paint;

void main() {
    vec3 light = ambientAbove.rgb * 0.9 + sun.rgb * (0.3 + 0.12 * worldNormal().y);
    paint = vec4(worldColor() * light, tint.a);
    gl_Position = toClip * vec4(worldPlace(), 1.0);
}
