// A ball of clean air about the object's origin.
#include scene
#include instance

out vec3 place;
out vec3 outwards;
out vec4 paint;

void main() {
    place = worldPlace();
    outwards = place - vec3(rowX.w, rowY.w, rowZ.w);
    paint = tint;
    gl_Position = toClip * vec4(place, 1.0);
}
