// A soft spot around each lamp, where no bloom pass can make it.
#include scene

out vec2 at;
flat out vec3 light;

void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec4 lamp = toClip * vec4(lampPlaces[gl_InstanceID].xyz, 1.0);
    light = lampColors[gl_InstanceID].rgb * min(ambientAbove.w, 1.6) * 0.22;
    // In front of the lamp's own glass and frame.
    gl_Position = vec4(lamp.xy + at * 1.5 * vec2(viewport.y / viewport.x, 1.0) * 2.2, lamp.z - 0.01 * lamp.w, lamp.w);
}
