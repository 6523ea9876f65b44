// The compass ring, on a square 2.6 radii across: a graduated band with a point for each of the four winds.
#include chart

void main() {
    vec2 at = local * 2.6;
    float radius = length(at), pixel = length(vec2(dFdx(at.x), dFdx(at.y))) * 1.2;
    float tick = abs(fract(atan(at.x, at.y) * 32.0 / 6.2831853 + 0.5) - 0.5) * 6.2831853 / 32.0;
    vec2 folded = abs(at.x) > abs(at.y) ? abs(at.yx) : abs(at);
    float beyond = folded.x * 2.4 + folded.y - 1.19;

    float point = step(1.0, radius) * clamp(-beyond / pixel / 2.4 + 0.5, 0.0, 1.0);
    float band = within(radius - 0.965, 0.035, pixel);
    float rims = max(within(radius - 1.0, 0.008, pixel), 0.7 * within(radius - 0.93, 0.004, pixel));
    float inked = max(max(rims, point), band * within(tick, 0.006, pixel));
    vec3 pen = at.y > 1.0 && abs(at.x) < 0.2 && point > 0.0 ? vec3(0.745, 0.325, 0.25) : ink;
    color = asPainted(mix(cream, pen, inked), max(band * 0.75, inked));
}
