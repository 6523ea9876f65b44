// The sea as four summed waves: the same formula as engine/drawing/Waves.cs.
float waveAngle(int i, vec2 p) {
    return wavePhase[i] + waveSpeed[i] * viewport.z + 6.2831853 / waveLength[i] * dot(waveDirections[i].xy, p);
}

float waveHeight(vec2 p) {
    float height = 0.0;
    for (int i = 0; i < 4; i++) height += waveAmplitude[i] * sin(waveAngle(i, p));
    return height;
}

// Waves don't only lift the water, they also push it together at their crests.
vec3 waveOffset(vec2 p, out vec2 slope) {
    vec3 offset = vec3(0.0);
    slope = vec2(0.0);
    for (int i = 0; i < 4; i++) {
        float number = 6.2831853 / waveLength[i], angle = waveAngle(i, p);
        vec2 direction = waveDirections[i].xy;
        float push = cos(angle) * waveSteepness[i] / (4.0 * number);
        offset += vec3(direction.x * push, waveAmplitude[i] * sin(angle), direction.y * push);
        slope += direction * number * waveAmplitude[i] * cos(angle);
    }
    return offset;
}
