#include scene
#include waves
#include light
#include tone
#include seagrid

out vec3 body;
out vec3 mirrored;
out vec2 point;
out vec2 shine;   // share of the sky in the water, strength of ripples

void main() {
    point = seaPoint();
    vec2 slope;
    vec3 place = vec3(point.x, 0.0, point.y) + waveOffset(point, slope);
    vec3 way = place - camera.xyz;
    float far = length(way);
    float calm = exp(-far * 0.012);
    vec3 normal = normalize(vec3(-slope.x, 1.0, -slope.y) * vec3(mix(0.35, 1.2, calm), 1.0, mix(0.35, 1.2, calm)));
    float facing = max(dot(normal, -way / far), 0.0);

    vec3 light = ambientAbove.rgb * 0.55 + sun.rgb * 0.28 * max(sunDirection.y, 0.25);
    float height = smoothstep(-0.08, 0.12, place.y);
    float haze = fog(far);
    body = tone(mix(mix(waterDeep.rgb, waterShallow.rgb, 0.15 + 0.25 * height) * light * 1.25 + lamps(place, normal) * waterDeep.rgb, horizon.rgb, haze));
    mirrored = tone(mix(mix(horizon.rgb, skyTop.rgb, 0.5), horizon.rgb, haze));
    shine = vec2(0.03 + 0.85 * pow(1.0 - facing, 4.0), calm);
    gl_Position = toClip * vec4(place, 1.0);
}
