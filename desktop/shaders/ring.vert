// A round patch that lies on the water and rides its waves; the mesh is ten across.
#include scene
#include instance
#include waves

out vec2 place;
flat out vec2 middle;

void main() {
    vec3 at = worldPlace();
    place = at.xz;
    middle = vec2(rowX.w, rowZ.w);
    gl_Position = toClip * vec4(at.x, waveHeight(at.xz) + 0.12 + at.y, at.z, 1.0);
}
