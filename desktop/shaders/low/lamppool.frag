// What is brightened here has passed the tone curve, so less does as much.
in vec2 at;
flat in vec3 light;
out vec4 color;

void main() {
    float near = max(0.0, 1.0 - dot(at, at));
    color = vec4(light * near * near * 1.1, 0.0);
}
