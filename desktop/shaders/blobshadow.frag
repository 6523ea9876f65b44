in vec2 at;
flat in float darkness;
out vec4 color;

void main() { color = vec4(0.0, 0.0, 0.0, darkness * smoothstep(1.0, 0.2, dot(at, at))); }
