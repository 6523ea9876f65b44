// For tiny forms: no water line, and of the lamps only their glow.
#include scene
#include instance
#include light
#include tone
#include weather

out vec3 shade;

void main() {
    vec3 place = worldPlace();
    vec3 normal = worldNormal();
    float openness = vertexColor.a * (0.35 + 0.65 * vertexColor.a);
    vec3 light = ambient(normal) * openness + sun.rgb * sunOn(normal, worldCloth()) * mix(1.0, openness, 0.6);
    light = weathered(worldColor(), normal.y, openness, place.y) * (light + worldGlow() * (0.25 + 3.2 * ambientAbove.w));
    shade = tone(mix(light, horizon.rgb, fog(place)));
    gl_Position = toClip * vec4(place, 1.0);
}
