// The colour that a vertex shows, with all light computed for it. LAMPS says whether lamps count.
#include scene
#include instance
#include light
#include tone
#include weather

vec3 vertexShade(vec3 place, float haze) {
    vec3 normal = worldNormal();
    float openness = vertexColor.a * (0.35 + 0.65 * vertexColor.a);
    vec3 light = ambient(normal) * openness + sun.rgb * sunOn(normal, worldCloth()) * mix(1.0, openness, 0.6);
#ifdef LAMPS
    if (ambientAbove.w > 0.0) light += lamps(place, normal) * mix(1.0, openness, 0.5);
#endif
    vec3 base = weathered(worldColor(), normal.y * worldHoldsSnow(), openness, place.y);
    // Weaker than where a bloom keeps the colour of what glows: here it would burn out to white.
    light = base * (light + worldGlow() * (0.25 + 1.3 * ambientAbove.w));
    return tone(mix(light, horizon.rgb, haze));
}
