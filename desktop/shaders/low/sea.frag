#include scene

in vec3 body;
in vec3 mirrored;
in vec2 point;
in vec2 shine;
out vec4 color;

uniform sampler2D ripples;   // two slopes, foam, patches

void main() {
    vec4 wide = texture(ripples, point * vec2(0.03, 0.055) + camera.w * 0.004);
    vec4 fine = texture(ripples, point.yx * 0.13 - camera.w * 0.013);
    // Nearby ripples tilt the water to and from the sky; far away only broad gusts can be seen.
    float gusts = wide.a - 0.5, tilt = fine.r + wide.g - 1.0;
    vec3 water = body * (1.0 + gusts * 0.05);
    water = mix(water, mirrored, clamp(shine.x + tilt * 0.16 * shine.y - gusts * 0.35 * shine.x, 0.0, 1.0));
    water += wide.b * fine.b * 0.6 * shine.y;
    color = vec4(water, 1.0);
}
