// What nobody has seen is blank paper with its rhumb lines. Towards charted water it frays, browns and thins.
#include chart
#include noise

uniform vec4 bounds;    // of its tile: west, south, east, north

void main() {
    float pixel = pixelSize();
    float fray = noise(place / 42.0 + viewport.z * 0.05) - 0.5;
    float fog = paint.a + fray * 1.5 * paint.a * (1.0 - paint.a);
    vec2 inside = step(bounds.xy, place) * step(place, bounds.zw);

    vec3 sheet = paper * paint.rgb * (1.0 + fray * 0.018);
    sheet = mix(sheet, ink, 0.2 * ruled(place, 500.0, pixel));
    sheet = mix(sheet, vec3(0.745, 0.325, 0.25), 0.2 * ruled(place.xx + vec2(place.y, -place.y), 2000.0, pixel * 1.4));
    sheet = mix(sheet, vec3(0.72, 0.55, 0.36), 0.5 * smoothstep(1.0, 0.62, fog));
    sheet = mix(cream, sheet, smoothstep(0.52, 0.62, fog));
    float cover = 0.4 * smoothstep(0.0, 0.55, fog) + 0.6 * smoothstep(0.5, 0.6, fog);
    color = asPainted(sheet, cover * inside.x * inside.y);
}
