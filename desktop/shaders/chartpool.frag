// The water round a landmark. It is painted over the blank paper too, on which a pale piece couldn't be seen.
#include chart

const vec3 water = vec3(0.56, 0.8, 0.74);

void main() {
    float radius = length(local) * 2.0, pixel = length(vec2(dFdx(local.x), dFdx(local.y))) * 2.4;
    float shore = within(radius - 0.9, pixel * 0.5, pixel);
    // It clears towards the shore, so that it hides no debris beside the landmark.
    float cover = max(mix(0.85, 0.2, smoothstep(0.3, 0.7, radius)), 0.6 * shore);
    color = asPainted(mix(water, cream, shore), cover * within(radius, 0.9 + pixel * 0.5, pixel) * paint.a);
}
