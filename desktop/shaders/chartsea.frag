// Charted water: a wash in the region's colour, the grid, and rows of little drawn waves.
#include chart

uniform vec4 TOWNHEART_POSITION;
uniform float TOWNHEART_RADIUS;

void main() {
    float pixel = pixelSize();
    vec2 cell = place / vec2(150.0, 95.0);
    cell.x += 0.37 * floor(cell.y);
    vec2 mark = (fract(cell) - 0.5) * vec2(150.0, 95.0);
    float crest = abs(fract(mark.x / 15.0) - 0.5) * 2.0;
    float wave = within(mark.y - crest * crest * 5.0, 0.9, pixel) * within(mark.x, 22.0, pixel);
    wave *= step(0.45, fract(dot(floor(cell), vec2(0.618, 0.377))));

    vec2 wash = abs(fract(place * vec2(0.0011, 0.0016) + place.yx * 0.0005) - 0.5);
    vec3 water = mix(paint.rgb, paper, 0.12) * (0.885 + 0.07 * (wash.x + wash.y));
    float swum = within(distance(place, TOWNHEART_POSITION.xz), TOWNHEART_RADIUS, pixel);
    water = mix(water, cream, 0.14 * swum + 0.42 * wave + 0.2 * ruled(place, 500.0, pixel));
    color = asPainted(water, 1.0);
}
