float scatter(vec2 p) {
    p = fract(p * vec2(123.34, 456.21));
    p += dot(p, p + 45.32);
    return fract(p.x * p.y);
}

float noise(vec2 p) {
    vec2 cell = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(scatter(cell), scatter(cell + vec2(1, 0)), f.x),
               mix(scatter(cell + vec2(0, 1)), scatter(cell + vec2(1, 1)), f.x), f.y);
}

float layeredNoise(vec2 p) {
    float sum = 0.0, weight = 0.5;
    for (int i = 0; i < 4; i++) {
        sum += weight * noise(p);
        p = p * 2.03 + 17.0;
        weight *= 0.5;
    }
    return sum;
}
