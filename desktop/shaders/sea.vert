#include scene
#include waves
#include seagrid

out vec2 point;   // where the water came from: waves push it sideways
out vec3 place;

void main() {
    point = seaPoint();
    vec2 slope;
    place = vec3(point.x, 0.0, point.y) + waveOffset(point, slope);
    gl_Position = toClip * vec4(place, 1.0);
}
