// A four-pointed sparkle that swells and fades.
in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() {
    vec2 p = sqrt(abs(at));
    color = shade * clamp((4.0 * mark.x * (1.0 - mark.x) - p.x - p.y) * 4.0, 0.0, 1.0);
}
