#include scene
#include noise
#include waves
#include light
#include shadow
#include seaglow

in vec2 point;
in vec3 place;
out vec4 color;

uniform sampler2D seen;        // what was painted before the sea, and how far away it is
uniform sampler2D seenDepth;
uniform sampler2D mirrored;    // the town from below
uniform float hasMirror;

vec3 placeAt(vec2 uv, float depth) {
    vec4 p = fromClip * vec4(uv * 2.0 - 1.0, depth * 2.0 - 1.0, 1.0);
    return p.xyz / p.w;
}

// Light that comes up through so much water: red is lost first.
vec3 throughWater(vec3 body, vec2 uv, vec2 bend, float far) {
    float depth = texture(seenDepth, uv + bend).r;
    vec3 ground = placeAt(uv + bend, depth);
    if (ground.y > place.y) {
        // What stands before the water must not bleed into it.
        bend = vec2(0.0);
        depth = texture(seenDepth, uv).r;
        ground = placeAt(uv, depth);
    }
    float thickness = depth >= 1.0 ? 50.0 : max(distance(ground, camera.xyz) - far, 0.0);
    return mix(body, texture(seen, uv + bend).rgb, exp(-thickness * vec3(1.5, 0.55, 0.5)) * 0.85);
}

float foamAt(float thickness, float calm) {
    float grain = noise(place.xz * 5.0 + camera.w * 0.3) * 0.5 + noise(place.xz * 11.0 - camera.w * 0.4) * 0.5;
    float seam = smoothstep(0.34 + 0.16 * sin(camera.w * 1.3 + place.x * 0.8), 0.0, thickness);
    float foam = smoothstep(0.42, 0.62, seam * 0.75 + grain * 0.42);
    // Thin threads that drift on open water.
    float thread = noise(place.xz * vec2(0.9, 2.6) + vec2(camera.w * 0.1, 0.0));
    // As thin where the noise is flat as where it is steep.
    float steepness = length(vec2(dFdx(thread), dFdy(thread))) / length(fwidth(place.xz));
    float threads = smoothstep(0.045 * clamp(steepness, 0.001, 1.0), 0.0, abs(thread - 0.5)) * smoothstep(0.62, 0.78, layeredNoise(place.xz * 0.22 + 9.0)) * calm;
    return max(foam, threads * 0.55);
}

void main() {
    vec2 uv = gl_FragCoord.xy / viewport.xy;
    vec3 way = place - camera.xyz;
    float far = length(way), calm = exp(-far * 0.012);
    way /= far;

    // Four waves have long, even crests. Nearby they are broken up by ripples, from afar they would lie there in stripes.
    float afar = smoothstep(20.0, 80.0, far);
    vec2 gusts = vec2(noise(point * 0.03), noise(point * 0.03 + 31.0)) - 0.5, slope;
    waveOffset(point + gusts * 13.0 * afar, slope);
    slope *= mix(1.0, smoothstep(0.2, 0.9, layeredNoise(point * 0.06 + 5.0)) * 1.3, afar);
    vec2 p = place.xz * 1.6 + camera.w * vec2(0.25, 0.18);
    float here = layeredNoise(p);
    vec2 ripple = vec2(layeredNoise(p + vec2(0.05, 0.0)) - here, layeredNoise(p + vec2(0.0, 0.05)) - here) / 0.05;
    vec2 tilt = slope * mix(0.35, 1.2, calm) + ripple * 0.05 * calm;
    vec3 normal = normalize(vec3(-tilt.x, 1.0, -tilt.y));

    // At the rim of something in front the depth is that thing's: no water, and no foam either.
    float thickness = distance(placeAt(uv, texture(seenDepth, uv).r), camera.xyz) - far;
    if (thickness < -0.15) thickness = 50.0;
    thickness = max(thickness, 0.0);
    float lit = sunlit(vec3(place.x, 0.02, place.z), vec3(0.0, 1.0, 0.0));
    float patches = smoothstep(0.25, 0.8, layeredNoise(place.xz * 0.07 + 3.0));
    vec3 paint = mix(waterDeep.rgb, waterShallow.rgb, patches * 0.55 + 0.25 * smoothstep(-0.08, 0.12, place.y));
    vec3 body = paint * (ambientAbove.rgb * 0.55 + sun.rgb * 0.28 * mix(0.35, 1.0, lit) * max(sunDirection.y, 0.25)) * 1.25;
    vec3 water = throughWater(body, uv, normal.xz * 0.035 * clamp(thickness, 0.0, 1.0), far);

    float facing = clamp(dot(normal, -way), 0.0, 1.0);
    float shine = 0.03 + 0.85 * pow(1.0 - facing, 4.0);
    vec3 up = reflect(way, normal);
    water += seaGlow(up);
    vec3 above = mix(horizon.rgb, skyTop.rgb, smoothstep(0.0, 0.55, abs(up.y)));
    if (hasMirror > 0.5) {
        vec4 town = texture(mirrored, clamp(uv + normal.xz * vec2(0.09, 0.14), 0.001, 0.999));
        above = mix(above, town.rgb, town.a);
        shine += town.a * 0.10;
    }
    water = mix(water, above, clamp(shine, 0.0, 1.0));

    vec3 glint = normalize(sunDirection.xyz - way);
    float spark = min(pow(max(dot(normalize(normal + vec3(ripple.x, 0.0, ripple.y) * 0.03), glint), 0.0), 260.0), 1.0);
    float dots = smoothstep(0.30, 0.52, noise(place.xz * 7.0 + camera.w * 1.9) * noise(place.xz * 11.0 - camera.w * 1.6));
    // From afar the sparks are smaller than a pixel and would hiss like static.
    dots = mix(0.02, dots, smoothstep(95.0, 45.0, far));
    water += sun.rgb * spark * (dots * 2.4 + 0.10) * lit;
    water += lamps(place, normal) * paint;

    vec3 white = (ambientAbove.rgb * 0.8 + sun.rgb * 0.30 * lit) * vec3(0.95, 0.98, 0.96);
    water = mix(water, white, foamAt(thickness, calm) * 0.85);
    color = vec4(mix(water, horizon.rgb, fog(place)), 1.0);
}
