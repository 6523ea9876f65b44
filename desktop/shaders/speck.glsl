// One corner of one of a SpeckField's triangles. Each encloses the unit circle, in which the fragment shader draws.
#include scene
#include instance
#include noise

uniform vec4 _Wind;            // xyz: direction, w: metres a second
uniform vec4 _PlayerPosition;
uniform float amount;          // the share of the specks that is shown

out vec2 at;

// Three random numbers from 0 to 1, the same for all corners.
vec3 speckSeed() { return vertexPlace / 8000.0 + 0.5; }

vec2 speckCorner() {
    float corner = vertexColor.r * 255.0;
    return corner < 0.5 ? vec2(0.0, 2.0) : vec2(corner < 1.5 ? 1.732 : -1.732, -1.0);
}

float speckShown() { return step(vertexColor.g + 0.002, amount); }

// Wraps an endless pattern of that size into the box around a middle, so that it doesn't move with the camera.
vec3 wrapped(vec3 place, vec3 middle, float size) { return middle + mod(place - middle, size) - 0.5 * size; }

// What white takes from the sky, with a floor so that the weather still shows at night.
vec3 speckLight() { return max(ambientAbove.rgb * 1.1 + sun.rgb * 0.25, vec3(0.13, 0.17, 0.24)); }
