// A crest that breaks and leaves streaks of foam behind.
in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() {
    float streaks = abs(fract(at.x * 2.6 + mark.y * 9.0) - 0.5) + abs(fract(at.x * 1.1 + mark.y * 5.0) - 0.5);
    float behind = 0.7 - 0.9 * at.x * at.x - at.y;
    float foam = clamp(behind * 9.0, 0.0, 1.0) * clamp(1.0 - behind * (0.45 + 1.7 * streaks), 0.0, 1.0);
    color = shade * foam * clamp(3.0 - 3.0 * dot(at, at), 0.0, 1.0) * 4.0 * mark.x * (1.0 - mark.x);
}
