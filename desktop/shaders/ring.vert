// A round patch that lies on the water and rides its waves, whatever height its object floats at; the mesh is ten across.
#include scene
#include instance
#include waves

out vec2 place;
flat out vec2 middle;

void main() {
    vec3 at = worldPlace();
    place = at.xz;
    middle = vec2(rowX.w, rowZ.w);
    // Pushed aside at the crests as the sea is, or the sea would cover it there.
    vec2 slope;
    vec3 onWater = vec3(at.x, 0.12, at.z) + waveOffset(at.xz, slope);
    // As near as if it lay higher, for its mesh is too coarse for the short waves, but not as high as a deck.
    gl_Position = toClip * vec4(mix(onWater, camera.xyz, 0.2 / max(camera.y, 1.0)), 1.0);
}
