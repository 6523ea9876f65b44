// A soft spot around a lamp.
#include scene
#include instance
#include light

out vec2 at;
flat out vec3 light;

void main() {
    at = vertexPlace.xy * 2.0;
    vec3 place = vec3(rowX.w, rowY.w, rowZ.w);
    vec4 lamp = toClip * vec4(place, 1.0);
    light = tint.rgb * tint.a * min(ambientAbove.w, 1.6) * 0.36 * (1.0 - fog(place));
    // In front of the lamp's own glass and frame.
    gl_Position = vec4(lamp.xy + at * 3.0 * vec2(viewport.y / viewport.x, 1.0), lamp.z - 0.01 * lamp.w, lamp.w);
}
