// Within a hundredth of the powers 2.2 and 1 / 2.2, which cost a software renderer more than all the light.
vec3 toLinear(vec3 color) { return color * color * (0.73 + 0.27 * color); }

vec3 toGamma(vec3 light) {
    vec3 root = sqrt(light);
    return root * (1.14 - 0.14 * root);
}
