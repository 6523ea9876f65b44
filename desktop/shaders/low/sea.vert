#include scene
#include noise
#include waves
#include light
#include tone
#include seagrid
#include seaglow

out vec3 body;
out vec3 mirrored;
out vec2 point;
out vec2 shine;   // share of the sky in the water, strength of ripples

void main() {
    point = seaPoint();
    vec2 slope;
    vec3 place = vec3(point.x, 0.0, point.y) + waveOffset(point, slope);
    vec3 way = place - camera.xyz;
    float far = length(way), calm = exp(-far * 0.012);
    // Far away the grid's meshes are wider than the waves: there they would only flicker.
    slope *= 1.2 * smoothstep(90.0, 30.0, far);
    vec3 normal = normalize(vec3(-slope.x, 1.0, -slope.y));
    float facing = clamp(dot(normal, -way / far), 0.0, 1.0);

    vec3 light = ambientAbove.rgb * 0.55 + sun.rgb * 0.28 * max(sunDirection.y, 0.25);
    // Patches of another depth, broader far away: small ones would stand there in rows, and beyond them the grid is too coarse.
    vec2 afar = mat2(0.8, 0.6, -0.6, 0.8) * point * 0.017 + 7.0;
    float broad = 0.6 * noise(afar) + 0.35 * noise(afar * 2.3);
    float near = layeredNoise(point * 0.07 + 3.0);
    float patches = smoothstep(0.25, 0.8, mix(broad, near, smoothstep(110.0, 40.0, far)));
    patches = mix(0.35, patches, smoothstep(420.0, 160.0, far));
    float crest = mix(0.5, smoothstep(-0.08, 0.12, place.y), smoothstep(110.0, 40.0, far));
    vec3 water = mix(waterDeep.rgb, waterShallow.rgb, patches * 0.55 + 0.25 * crest) * light * 1.25;
    water += lamps(place, normal) * waterDeep.rgb;
    vec3 above = reflect(way / far, normal);
    water += seaGlow(above);
    // The waves that are too small for the grid would tilt the mirror up to a bluer sky.
    float haze = fog(place), up = abs(above.y) + 0.16;
    // Banks of mist lie on the water.
    if (ground.w > 0.0) haze += (1.0 - haze) * ground.w * 0.6 * noise(point * vec2(0.05, 0.09) - viewport.z * 0.04);
    body = tone(mix(water, horizon.rgb, haze));
    mirrored = tone(mix(mix(horizon.rgb, skyTop.rgb, smoothstep(0.0, 0.55, up)), horizon.rgb, haze));
    // While the sun is low, ripples stand out: a dark sea under a bright sky.
    float ripples = 1.0 + 2.5 * waterShallow.w;
    shine = vec2(0.03 + 0.72 * pow(1.0 - facing, 4.0), calm * (1.0 - haze) * ripples);
    gl_Position = toClip * vec4(place, 1.0);
}
