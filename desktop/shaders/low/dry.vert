// For what no wave reaches, while lamps are lit.
#define LAMPS
#include vertexlight

out vec3 shade;

void main() {
    vec3 place = worldPlace();
    shade = vertexShade(place, fog(place));
    gl_Position = toClip * vec4(place, 1.0);
}
