// The ring that a raindrop sends out.
in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() { color = shade * max(0.0, 1.0 - abs(length(at) - 0.85 * sqrt(mark.x)) * 7.0) * (1.0 - mark.x); }
