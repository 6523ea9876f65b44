in vec2 at;
flat in vec4 shade;
out vec4 color;

void main() { color = shade * clamp(1.6 - 1.6 * dot(at, at), 0.0, 1.0); }
