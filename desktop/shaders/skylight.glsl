vec3 skyLight(vec3 way) {
    float height = max(way.y, 0.0);
    vec3 light = mix(horizon.rgb, skyTop.rgb, pow(smoothstep(0.0, 0.6, height), 0.55));
    float towardsSun = max(dot(way, sunDirection.xyz), 0.0);
    vec2 p = way.xz / (height + 0.12);
    float cloud = smoothstep(0.48, 0.78, layeredNoise(p * 1.1 + camera.w * 0.01)) * smoothstep(0.02, 0.2, way.y);
    light = mix(light, horizon.rgb * 1.05 + sun.rgb * 0.12, cloud * 0.65);
    return light + sun.rgb * (pow(towardsSun, 900.0) * 4.0 + pow(towardsSun, 12.0) * 0.06);
}
