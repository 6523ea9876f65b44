#include scene

in vec3 body;
in vec3 mirrored;
in vec2 point;
in vec2 shine;
out vec4 color;

uniform sampler2D ripples;   // two slopes, foam, patches

void main() {
    vec4 wide = texture(ripples, point * 0.021 + picture.z * 0.004);
    vec4 fine = texture(ripples, point.yx * 0.11 - picture.z * 0.011);
    float lift = (fine.r + wide.g - 1.0) * shine.y;
    vec3 water = body * (0.86 + wide.a * 0.32);
    water = mix(water, mirrored, clamp(shine.x + lift * 0.22, 0.0, 1.0));
    water += wide.b * fine.b * 0.5 * shine.y;
    color = vec4(water, 1.0);
}
