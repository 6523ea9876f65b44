#include gamma

// From amounts of light to what a screen shows: soft highlights, a slight S-curve, a little more colour.
vec3 tone(vec3 light) {
    vec3 c = light * sun.w;
    c = clamp(c * (1.0 + c * 0.12) / (1.0 + c * 0.78), 0.0, 1.0);
    c = toGamma(c);
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.28);
    return mix(vec3(dot(c, vec3(0.299, 0.587, 0.114))), c, 1.12 * grading.w) * grading.rgb;
}
