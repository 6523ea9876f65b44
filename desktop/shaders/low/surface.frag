in vec3 shade;
in vec2 aboveWater;
flat in vec3 foam;
out vec4 color;

void main() {
    // Wet and greenish at the water line, with a seam of foam.
    vec3 wet = shade * vec3(0.66, 0.73, 0.66);
    vec3 shown = mix(wet, shade, smoothstep(0.04, 0.3, aboveWater.x));
    shown = mix(foam, shown, smoothstep(0.02, 0.06, aboveWater.x));
    color = vec4(aboveWater.y > 0.5 ? shown : shade, 1.0);
}
