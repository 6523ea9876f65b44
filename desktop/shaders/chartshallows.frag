// Paler water round a piece, with a depth line.
#include chart

void main() {
    float radius = length(local) * 2.0, pixel = length(vec2(dFdx(local.x), dFdx(local.y))) * 2.4;
    float cover = 0.42 * smoothstep(0.9, 0.25, radius) + 0.4 * within(radius - 0.9, pixel * 0.5, pixel);
    color = asPainted(cream, cover * paint.a);
}
