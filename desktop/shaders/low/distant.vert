// For tiny forms, and for what is dry by day: no water line, and of the lamps only their glow.
#include vertexlight

out vec3 shade;

void main() {
    vec3 place = worldPlace();
    shade = vertexShade(place, fog(place));
    gl_Position = toClip * vec4(place, 1.0);
}
