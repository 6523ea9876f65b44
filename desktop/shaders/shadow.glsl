uniform sampler2DShadow shadowMap;

// Share of the sun that reaches a place: 1 in the open.
float sunlit(vec3 place, vec3 normal) {
    if (sunDirection.w < 0.5) return 1.0;
    float facing = clamp(dot(normal, sunDirection.xyz), 0.0, 1.0);
    vec4 at = toShadow * vec4(place + normal * 0.03 + sunDirection.xyz * 0.02, 1.0);
    vec3 p = at.xyz * 0.5 + 0.5;
    if (any(lessThan(p, vec3(0.0))) || any(greaterThan(p, vec3(1.0)))) return 1.0;
    p.z -= 0.0004 + 0.0008 * (1.0 - facing);
    vec2 texel = 1.2 / vec2(textureSize(shadowMap, 0));
    float sum = 0.0;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++) sum += texture(shadowMap, vec3(p.xy + vec2(x, y) * texel, p.z));
    return sum / 9.0;
}
