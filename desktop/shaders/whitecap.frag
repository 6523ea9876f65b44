// A crest that breaks: a ragged white front across the wind, which frays behind.
#include noise

in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() {
    float grain = noise(at * vec2(6.0, 3.5) + mark.y * 40.0);
    float behind = 0.15 + 0.3 * grain - 0.3 * at.x * at.x - at.y;
    float foam = clamp(behind * 9.0, 0.0, 1.0) * clamp(1.0 + 1.6 * grain - behind * 2.4, 0.0, 1.0);
    color = shade * foam * clamp(1.8 - 1.8 * dot(at, at), 0.0, 1.0) * 4.0 * mark.x * (1.0 - mark.x);
}
