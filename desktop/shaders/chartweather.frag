// A weather zone: a wash that deepens towards its inked edge, hatched with short strokes.
#include chart

uniform vec4 stroke;   // xy: direction, z: half its length, w: how much it waves
uniform float _Radius;

const float spacing = 120.0;

void main() {
    float inside = (0.5 - length(local)) * 2.0 * _Radius, pixel = pixelSize();
    vec2 at = vec2(dot(place, stroke.xy), dot(place, vec2(-stroke.y, stroke.x))) / spacing;
    vec2 cell = fract(at + vec2(0.5 * floor(at.y), 0.0)) - 0.5;
    cell.y += stroke.w * (abs(fract(cell.x * 4.0) - 0.5) * 4.0 - 1.0);
    float mark = within(length(vec2(max(abs(cell.x) - stroke.z, 0.0), cell.y)) * spacing, 1.2 + pixel * 0.5, pixel);
    float line = max(mark * 0.4, within(inside - 3.0 * pixel, 1.5 * pixel, pixel));
    float wash = 0.2 + 0.35 * clamp(1.0 - inside / 220.0, 0.0, 1.0);
    vec2 beyond = beyondSheet();
    float painted = step(0.0, inside) * step(max(beyond.x, beyond.y), 0.0);
    color = asPainted(paint.rgb * mix(1.0, 0.45, line), mix(wash, 0.9, line) * painted);
}
