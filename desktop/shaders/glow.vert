#include scene
#include instance

void main() {
    vec3 place = worldPlace();
    gl_ClipDistance[0] = place.y + 0.02;   // used behind the sea's mirror only
    gl_Position = toClip * vec4(place, 1.0);
}
