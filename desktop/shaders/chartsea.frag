// Charted water: a wash in the region's colour, the grid, and rows of little drawn waves.
#include chart
#include noise

uniform vec4 TOWNHEART_POSITION;
uniform float TOWNHEART_RADIUS;
uniform vec4 bounds;    // of its tile: west, south, east, north

// Sulphurous smog over hatching as on a chart's forbidden ground. It drifts with the town's time, and has no edge: that would
// look like the border of some waters.
vec3 murk(float pixel) {
    float smog = noise(place / vec2(420.0, 230.0) + viewport.z * 0.03) * 0.7 + noise(place / 95.0 - viewport.z * 0.05) * 0.3;
    float hatch = within((fract((place.x + place.y) / 70.0) - 0.5) * 50.0, 2.5, pixel);
    vec3 water = paint.rgb * (0.6 + 0.6 * smog) * (1.0 - 0.35 * hatch);
    return mix(water, vec3(0.66, 0.64, 0.27), 0.2 * smoothstep(0.35, 0.85, smog));
}

// A tile's regions end with it: towards the next tile both fade into the same open water.
vec3 region() {
    vec2 inside = min(place - bounds.xy, bounds.zw - place);
    return mix(vec3(0.30, 0.60, 0.58), paint.rgb, smoothstep(0.0, 700.0, min(inside.x, inside.y)));
}

void main() {
    float pixel = pixelSize();
    vec2 cell = place / vec2(150.0, 95.0);
    cell.x += 0.37 * floor(cell.y);
    vec2 mark = (fract(cell) - 0.5) * vec2(150.0, 95.0);
    float crest = abs(fract(mark.x / 15.0) - 0.5) * 2.0;
    float wave = within(mark.y - crest * crest * 5.0, 0.9, pixel) * within(mark.x, 22.0, pixel);
    wave *= step(0.45, fract(dot(floor(cell), vec2(0.618, 0.377))));

    vec2 wash = abs(fract(place * vec2(0.0011, 0.0016) + place.yx * 0.0005) - 0.5);
    vec3 water = mix(region(), paper, 0.12) * (0.885 + 0.07 * (wash.x + wash.y));
    // Murky regions are closed to the sky.
    if (paint.a < 0.5) {
        water = murk(pixel);
        wave = 0.0;
    }
    float swum = within(distance(place, TOWNHEART_POSITION.xz), TOWNHEART_RADIUS, pixel);
    water = mix(water, cream, 0.14 * swum + 0.42 * wave + 0.2 * ruled(place, 500.0, pixel));
    color = asPainted(water, 1.0);
}
