#include scene
#include noise
#include light
#include shadow
#include waves
#include weather

in vec3 place;
in vec3 normal;
in vec4 paint;
in vec3 finish;
out vec4 color;

void main() {
    vec3 n = normalize(normal), toEye = normalize(camera.xyz - place);
    float openness = mix(paint.a * paint.a, paint.a, 0.35);

    // Below a hand's breadth above the sea all is darker and greener.
    vec3 base = paint.rgb;
    if (place.y < 0.6 && waterDeep.w > 0.5) {
        float above = place.y - waveHeight(place.xz) + noise(place.xz * 3.0) * 0.12;
        base = mix(base, base * vec3(0.42, 0.50, 0.42), smoothstep(0.30, 0.04, above));
    }
    base *= 1.0 + 0.10 * (noise(place.xz * 2.3 + place.y * 1.7) - 0.5);

    base = weathered(base, n.y * finish.z, openness, place.y);

    float lit = sunlit(place, finish.y > 0.5 && dot(n, sunDirection.xyz) < 0.0 ? -n : n);
    vec3 light = ambient(n) * openness
        + sun.rgb * sunOn(n, finish.y) * lit * mix(1.0, openness, 0.3)
        + lamps(place, n) * mix(1.0, openness, 0.5);
    vec3 shown = base * light;
    // Rounded up past 1 it would leave a power of less than nothing, which many cards answer with a black speck and a flash.
    float facing = clamp(dot(n, toEye), 0.0, 1.0);
    float rim = pow(1.0 - facing, 3.0) * (0.4 + 0.6 * n.y);
    shown += rim * ambientAbove.rgb * 0.16 * openness;
    // Wet decks and roofs mirror the sky.
    shown += ground.y * horizon.rgb * openness * max(n.y, 0.0) * (0.015 + 0.3 * pow(1.0 - facing, 4.0));
    shown += base * finish.x * (0.25 + 3.2 * ambientAbove.w);
    color = vec4(mix(shown, horizon.rgb, fog(place)), 1.0);
}
