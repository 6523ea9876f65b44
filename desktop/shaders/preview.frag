#include scene
#include output

in vec4 paint;
in float above;
out vec4 color;

void main() {
    float stripe = 0.9 + 0.1 * smoothstep(0.4, 0.6, abs(fract(above * 2.5 - camera.w * 0.4) - 0.5) * 2.0);
    color = asPainted(paint.rgb * stripe, paint.a);
}
