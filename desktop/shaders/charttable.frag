// The boards of the table, darker where the sheet shades them.
#include chart
#include noise

void main() {
    float pixel = pixelSize(), board = floor(place.y / 520.0);
    float grain = noise(vec2(place.x / 900.0 + board * 7.0, place.y / 22.0));
    vec3 wood = mix(vec3(0.49, 0.337, 0.235), vec3(0.66, 0.47, 0.3), 0.55 * fract(board * 0.618) + 0.4 * grain);
    wood *= 1.0 - 0.55 * within((fract(place.y / 520.0 + 0.5) - 0.5) * 520.0, 5.0, pixel);
    float fromSheet = length(max(beyondSheet() - 170.0, 0.0));
    color = asPainted(wood * (0.62 + 0.38 * smoothstep(0.0, 70.0, fromSheet)), 1.0);
}
