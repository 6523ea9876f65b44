// The town's shadow on the water, without a shadow map: every vertex slides along the sunlight down to the sea.
#include scene
#include instance
#include light

out float clearness;

void main() {
    vec3 place = worldPlace();
    float height = max(place.y, 0.0);
    place.xz -= sunDirection.xz / max(sunDirection.y, 0.2) * height;
    // A little above the waves, or they would cut holes into it.
    place.y = 0.13;
    // Under a mist the sun casts hardly any.
    clearness = (1.0 - fog(place)) * (1.0 - 0.85 * ground.w);
    gl_Position = toClip * vec4(place, 1.0);
}
