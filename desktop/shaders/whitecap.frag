// A crest that breaks: a thin white lip across the wind, and behind it the foam that tears into threads.
#include noise

in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() {
    vec2 own = vec2(mark.y * 40.0, 0.0);
    float taper = 1.0 - at.x * at.x;
    float behind = 0.6 * taper - 0.25 + 0.35 * noise(at.xx * 2.0 + own) - at.y;
    float grain = noise(vec2(at.x * 5.0, behind * 4.0 - mark.x * 2.0) + own);
    float lip = clamp(behind * 16.0, 0.0, 1.0) * clamp((0.34 * taper * grain + 0.07 - behind) * 14.0, 0.0, 1.0);
    float threads = clamp(1.0 - abs(grain - 0.5) * 9.0, 0.0, 1.0) * clamp(behind * 5.0, 0.0, 1.0) * clamp(0.9 - behind, 0.0, 1.0);
    float age = 4.0 * mark.x * (1.0 - mark.x);
    color = shade * max(lip, 0.6 * threads) * clamp(taper * 2.0, 0.0, 1.0) * clamp(2.0 - 2.0 * dot(at, at), 0.0, 1.0) * age;
}
