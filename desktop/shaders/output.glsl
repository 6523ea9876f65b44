#include tone

// Colours that shall look the same at every hour, as signs and icons do, given as the light that the tone curve will turn
// into them.
vec4 asPainted(vec3 color, float opacity) {
    vec3 y = min(pow(max(color, 0.0), vec3(2.2)), 0.98), b = 1.0 - 0.78 * y;
    return vec4((sqrt(b * b + 0.48 * y) - b) / 0.24 / sun.w, 1.0) * opacity;
}

vec4 asLit(vec3 light, float opacity) { return vec4(light, 1.0) * opacity; }
