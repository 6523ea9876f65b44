#include scene
#include instance

out vec3 place;

void main() {
    place = worldPlace();
    gl_Position = toClip * vec4(place, 1.0);
}
