// A plate of thin ice: a crooked polygon with a frosted rim.
in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() {
    vec2 p = mat2(1.0, mark.y * 2.0 - 1.0, 1.0 - mark.y * 2.0, 1.0) * at;
    float edge = max(max(abs(p.x + 0.25 * p.y) * 1.45, abs(p.y) * 1.2), max(p.x + p.y, (0.6 + mark.y) * p.y - p.x));
    float cover = clamp((0.95 - edge) * 14.0, 0.0, 1.0) * (0.62 + 0.38 * step(0.72, edge));
    color = shade * cover * min(1.0, 20.0 * mark.x * (1.0 - mark.x));
}
