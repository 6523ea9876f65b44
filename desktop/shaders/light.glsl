vec3 lamps(vec3 place, vec3 normal) {
    vec3 light = vec3(0.0);
    for (int i = 0; i < int(viewport.w); i++) {
        vec3 way = lampPlaces[i].xyz - place;
        float far = dot(way, way);
        float facing = max(0.0, dot(normal, way * inversesqrt(far)) * 0.7 + 0.3);
        light += lampColors[i].rgb * facing / (1.0 + far * 1.1) * smoothstep(1.0, 0.0, far * lampPlaces[i].w);
    }
    return light * ambientAbove.w;
}

vec3 ambient(vec3 normal) {
    vec3 light = mix(ambientBelow.rgb, ambientAbove.rgb, normal.y * 0.5 + 0.5);
    // A weak warm bounce from the side away from the sun.
    return light + sun.rgb * 0.07 * max(0.0, dot(normal, normalize(vec3(-sunDirection.x, 0.2, -sunDirection.z))));
}

float sunOn(vec3 normal, float cloth) {
    float facing = dot(normal, sunDirection.xyz);
    if (cloth < 0.5) return max(facing, 0.0);
    return facing > 0.0 ? facing * 0.75 + 0.15 : -facing * 0.6 + 0.1;
}

float fog(vec3 place) {
    float thickness = distance(camera.xyz, place) * ambientBelow.w;
    return 1.0 - exp(-thickness * thickness);
}
