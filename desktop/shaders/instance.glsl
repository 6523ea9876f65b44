// One object of many that share a mesh: its pose as three rows, its tint, how it glows and what it wears.
#include gamma

layout(location = 0) in vec3 vertexPlace;
layout(location = 1) in vec4 vertexNormal;   // 127 long; w: what the surface does, as in Finish
layout(location = 2) in vec4 vertexColor;    // a: openness to the sky
layout(location = 3) in vec4 rowX;
layout(location = 4) in vec4 rowY;
layout(location = 5) in vec4 rowZ;
layout(location = 6) in vec4 tint;
layout(location = 7) in vec2 glowAndSlots;

uniform sampler2D slotColors;

vec3 worldPlace() {
    vec4 p = vec4(vertexPlace, 1.0);
    return vec3(dot(rowX, p), dot(rowY, p), dot(rowZ, p));
}

vec3 worldNormal() {
    vec3 n = vertexNormal.xyz;
    return normalize(vec3(dot(rowX.xyz, n), dot(rowY.xyz, n), dot(rowZ.xyz, n)));
}

// Linear colour with the object's tint and clothes.
vec3 worldColor() {
    vec3 color = toLinear(vertexColor.rgb * tint.rgb);
    int finish = int(vertexNormal.w);
    if (finish < 0 && finish > -9 && glowAndSlots.y >= 0.0)
        color *= texelFetch(slotColors, ivec2(-1 - finish, int(glowAndSlots.y)), 0).rgb;
    return color;
}

float worldGlow() { return max(vertexNormal.w, 0.0) / 127.0 * glowAndSlots.x; }

// Only figures wear colours of their own, and snow doesn't stay on what moves.
float worldHoldsSnow() { return glowAndSlots.y < 0.0 ? 1.0 : 0.0; }

float worldCloth() { return vertexNormal.w == -127.0 ? 1.0 : 0.0; }
