in vec2 at;
flat in vec3 light;
out vec4 color;

void main() {
    float near = max(0.0, 1.0 - dot(at, at));
    color = vec4(light * near * near * near, 0.0);
}
