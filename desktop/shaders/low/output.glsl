#include tone

vec4 asPainted(vec3 color, float opacity) { return vec4(color, 1.0) * opacity; }

vec4 asLit(vec3 light, float opacity) { return vec4(tone(light), 1.0) * opacity; }
