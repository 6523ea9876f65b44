// Small waves tilt parts of the mirror towards the low sun and its sky: only this keeps the evening sea from turning grey from above.
vec3 seaGlow(vec3 up, float patches) {
    float slanting = 1.0 - up.y, sunny = max(dot(up, sunDirection.xyz) * 0.7 + 0.3, 0.0);
    vec3 light = skyTop.rgb * 0.12 + horizon.rgb * vec3(1.15, 0.85, 0.75) * (0.8 * slanting * slanting + 0.06 * patches * patches);
    return (light + sun.rgb * sunny * sunny * sunny * 0.06) * waterShallow.w * waterShallow.w;
}
