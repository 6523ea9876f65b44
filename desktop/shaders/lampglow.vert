// A soft spot around a lamp.
#include scene
#include instance
#include light

out vec2 at;
flat out vec3 light;

void main() {
    at = vertexPlace.xy * 2.0;
    vec3 place = vec3(rowX.w, rowY.w, rowZ.w);
    light = pow(tint.rgb, vec3(1.6)) * tint.a * min(ambientAbove.w, 1.6) * 0.36 * (1.0 - fog(place));
    // In front of the lamp's own glass and of its wall, but behind the roofs that hide it.
    vec4 lamp = toClip * vec4(place + normalize(camera.xyz - place) * 1.1, 1.0);
    gl_Position = vec4(lamp.xy + at * 3.0 * vec2(viewport.y / viewport.x, 1.0), lamp.zw);
}
