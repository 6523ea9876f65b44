// The sun just outside the upper left corner: one triangle that covers no more than its glare reaches.
#include scene

out vec2 fromSun;
flat out float strength;

void main() {
    fromSun = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 1.3;
    strength = clamp(1.0 - ambientAbove.w, 0.0, 1.0);
    gl_Position = vec4(vec2(-1.05, 1.08) + fromSun * vec2(1.15, -2.0) * step(0.001, strength), 0.0, 1.0);
}
