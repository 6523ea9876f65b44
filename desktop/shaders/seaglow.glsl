// Small waves tilt parts of the mirror towards the low sun and its sky: only this keeps the evening sea from turning grey from above.
vec3 seaGlow(vec3 up) {
    float slanting = 1.0 - up.y, sunny = max(dot(up, sunDirection.xyz) * 0.7 + 0.3, 0.0);
    vec3 light = skyTop.rgb * 0.13 + horizon.rgb * vec3(1.15, 0.75, 0.75) * 0.16 * slanting * slanting * slanting;
    return (light + sun.rgb * sunny * sunny * sunny * 0.02) * waterShallow.w * waterShallow.w;
}
