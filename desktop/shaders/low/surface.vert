// For machines without a graphics card: all light is computed here, the pixels only blend it.
#define LAMPS
#include vertexlight
#include waves

out vec3 shade;
out vec2 aboveWater;
flat out vec3 foam;

void main() {
    vec3 place = worldPlace();
    float haze = fog(place);
    shade = vertexShade(place, haze);

    aboveWater = vec2(place.y, waterDeep.w * (1.0 - haze));
    if (place.y < 1.0 && waterDeep.w > 0.5) aboveWater.x -= waveHeight(place.xz);
    foam = tone((ambientAbove.rgb * 0.8 + sun.rgb * 0.3) * 0.95);
    gl_Position = toClip * vec4(place, 1.0);
}
