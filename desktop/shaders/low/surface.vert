// For machines without a graphics card: all light is computed here, the pixels only blend it.
#include scene
#include instance
#include light
#include waves
#include tone
#include weather

out vec3 shade;
out vec2 aboveWater;
flat out vec3 foam;

void main() {
    vec3 place = worldPlace();
    vec3 normal = worldNormal();
    float openness = vertexColor.a;
    openness = mix(openness * openness, openness, 0.35);
    vec3 color = weathered(worldColor(), normal.y, openness, place.y);

    vec3 light = ambient(normal) * openness + sun.rgb * sunOn(normal, worldCloth()) * mix(1.0, openness, 0.6);
    if (ambientAbove.w > 0.0) light += lamps(place, normal) * mix(1.0, openness, 0.5);
    light = color * (light + worldGlow() * (0.25 + 3.2 * ambientAbove.w));
    float haze = fog(place);
    shade = tone(mix(light, horizon.rgb, haze));

    aboveWater = vec2(place.y, waterDeep.w * (1.0 - haze));
    if (place.y < 1.0 && waterDeep.w > 0.5) aboveWater.x -= waveHeight(place.xz);
    foam = tone((ambientAbove.rgb * 0.8 + sun.rgb * 0.3) * 0.95);
    gl_Position = toClip * vec4(place, 1.0);
}
