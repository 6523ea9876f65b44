// What fills a vessel from its bottom, and turns as brown as the share of it that was foul.
#include scene
#include instance

out vec3 paint;
out float height;

uniform float murk;

void main() {
    vec3 light = ambientAbove.rgb * 0.75 + sun.rgb * (0.2 + 0.15 * worldNormal().y);
    paint = worldColor() * mix(vec3(1.0), vec3(0.9, 0.42, 0.12), murk) * light;
    height = vertexPlace.y;
    vec3 place = worldPlace();
    gl_ClipDistance[0] = place.y + 0.02;   // used behind the sea's mirror only
    gl_Position = toClip * vec4(place, 1.0);
}
