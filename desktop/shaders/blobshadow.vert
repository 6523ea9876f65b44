#include scene
#include instance
#include light

out vec2 at;
flat out float darkness;

void main() {
    at = vertexPlace.xy * 2.0;
    vec3 place = worldPlace();
    // A shadow map has done most of it.
    darkness = tint.a * (1.0 - 0.4 * sunDirection.w) * (1.0 - fog(place));
    // Nearer along the line of sight, so that uneven boards don't cover it.
    gl_Position = toClip * vec4(place + normalize(camera.xyz - place) * 0.22, 1.0);
}
