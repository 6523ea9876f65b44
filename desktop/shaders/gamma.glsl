vec3 toLinear(vec3 color) { return pow(color, vec3(2.2)); }

vec3 toGamma(vec3 light) { return pow(light, vec3(1.0 / 2.2)); }
