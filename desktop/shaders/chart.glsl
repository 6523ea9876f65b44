// The paper and ink of the sea chart.
#include scene
#include output

in vec4 paint;
in vec2 place;
in vec2 local;
out vec4 color;

uniform vec4 chartSheet;    // the paper within its margin: west, south, east, north

const vec3 paper = vec3(0.915, 0.84, 0.675);
const vec3 ink = vec3(0.29, 0.2, 0.165);
const vec3 cream = vec3(1.0, 0.955, 0.85);

// Metres of the chart in one pixel.
float pixelSize() { return length(vec2(dFdx(place.x), dFdx(place.y))); }

// How far this place lies beyond the paper's sides, along each axis.
vec2 beyondSheet() { return max(chartSheet.xy - place, place - chartSheet.zw); }

// 1 on lines that repeat at a spacing, each about a pixel wide.
float ruled(vec2 at, float spacing, float pixel) {
    vec2 away = abs(fract(at / spacing + 0.5) - 0.5) * spacing;
    return clamp(1.15 - min(away.x, away.y) / pixel, 0.0, 1.0);
}

// 1 within a width, fading over a pixel.
float within(float away, float width, float pixel) { return clamp((width - abs(away)) / pixel + 0.5, 0.0, 1.0); }
