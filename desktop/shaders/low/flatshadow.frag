in float clearness;
out vec4 color;
uniform float darkness;

void main() {
    color = vec4(0.0, 0.02, 0.05, 1.0) * darkness * clearness;
}
