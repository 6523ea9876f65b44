in float clearness;
in float clearance;
out vec4 color;
uniform float darkness;

void main() {
    if (clearance < -0.02) discard;
    color = vec4(0.0, 0.02, 0.05, 1.0) * darkness * clearness;
}
