in vec2 fromSun;
flat in float strength;
out vec4 color;

uniform vec4 paint;

void main() {
    float turn = fromSun.x / (fromSun.x + fromSun.y + 0.001);
    float rays = abs(fract(turn * 4.3) - 0.5) + abs(fract(turn * 7.0 + 0.3) - 0.5);
    float near = max(0.0, 1.0 - length(fromSun) * 1.09);
    color = vec4(paint.rgb, 0.75) * paint.a * strength * near * (near + rays * 0.9 * (1.0 - near));
}
