#include clearing

// As light.glsl, with lamps that cost less.
vec3 lamps(vec3 place, vec3 normal) {
    vec3 light = vec3(0.0);
    for (int i = 0; i < int(viewport.w); i++) {
        vec3 way = lampPlaces[i].xyz - place;
        float far = dot(way, way), fade = max(0.0, 1.0 - far * lampPlaces[i].w);
        light += lampColors[i].rgb * (max(0.0, dot(normal, way) * inversesqrt(far) * 0.7 + 0.3) * fade * fade / (1.0 + far * 0.9));
    }
    return light * ambientAbove.w;
}

vec3 ambient(vec3 normal) { return mix(ambientBelow.rgb, ambientAbove.rgb, normal.y * 0.5 + 0.5) + sun.rgb * 0.03; }

float sunOn(vec3 normal, float cloth) {
    float facing = dot(normal, sunDirection.xyz);
    return cloth < 0.5 ? max(facing, 0.0) : facing > 0.0 ? facing * 0.75 + 0.15 : -facing * 0.6 + 0.1;
}

float fog(vec3 place) {
    float thickness = distance(camera.xyz, place) * ambientBelow.w;
    float misty = ground.w * clamp(awayFromTown(place.xz, mist.xy, town) * mist.z + mist.w, 0.0, 1.0);
    return 1.0 - exp(-thickness * thickness) * (1.0 - misty);
}
