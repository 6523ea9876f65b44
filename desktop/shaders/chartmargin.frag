// One side of the margin: a chequered scale along the chart, a rule further out, and a browned edge.
#include chart

void main() {
    float outwards = local.y + 0.5, pixel = fwidth(outwards);
    float along = place.x + place.y;
    float chequer = clamp((abs(fract(along / 250.0) - 0.5) - 0.25) * 250.0 / pixelSize() + 0.5, 0.0, 1.0);
    float inked = max(within(outwards - 0.07, 0.06, pixel) * chequer, within(outwards - 0.14, 0.012, pixel));
    inked = max(inked, max(within(outwards, 0.02, pixel), 0.7 * within(outwards - 0.82, 0.008, pixel)));
    vec3 sheet = mix(paper * 1.04, vec3(0.76, 0.6, 0.4), smoothstep(0.84, 1.05, outwards));
    color = asPainted(mix(sheet, ink, inked), 1.0);
}
