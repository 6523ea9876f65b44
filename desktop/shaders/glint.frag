// By day a short bright dash along the crest, at night a soft dot.
#include scene

in vec2 at;
flat in vec4 shade;
flat in vec2 mark;
out vec4 color;

void main() {
    float dash = clamp(2.0 - 2.0 * length(at * vec2(1.0, 5.0)), 0.0, 1.0), round = max(0.0, 1.0 - 1.6 * dot(at, at));
    color = shade * mix(dash, round * round, min(ambientAbove.w, 1.0)) * 4.0 * mark.x * (1.0 - mark.x);
}
