// A crest that breaks: a ragged white front across the wind, with lace behind it.
in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

float zigzag(float x) { return abs(fract(x + mark.y * 9.0) - 0.5); }

void main() {
    float behind = 0.15 + 0.5 * zigzag(at.x * 0.9) + 0.3 * zigzag(at.x * 2.7) - 0.25 * at.x * at.x - at.y;
    float lace = zigzag(at.x * 5.3 + at.y * 1.1) + zigzag(at.x * 3.1 - at.y * 2.3);
    float foam = clamp(behind * 9.0, 0.0, 1.0) * clamp(1.5 - behind * (0.9 + 3.2 * lace), 0.0, 1.0);
    color = shade * foam * clamp(1.8 - 1.8 * dot(at, at), 0.0, 1.0) * 4.0 * mark.x * (1.0 - mark.x);
}
