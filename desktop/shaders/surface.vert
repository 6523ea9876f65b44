#include scene
#include instance

out vec3 place;
out vec3 normal;
out vec4 paint;    // a: openness to the sky
out vec3 finish;   // glow, cloth, whether snow stays on it

void main() {
    place = worldPlace();
    normal = worldNormal();
    paint = vec4(worldColor(), vertexColor.a);
    finish = vec3(worldGlow(), worldCloth(), worldHoldsSnow());
    gl_ClipDistance[0] = place.y + 0.02;   // used behind the sea's mirror only
    gl_Position = toClip * vec4(place, 1.0);
}
