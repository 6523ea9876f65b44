// A stroke of ink with soft edges.
#include scene
#include output

in vec4 paint;
in float across;
out vec4 color;

void main() { color = asPainted(paint.rgb, paint.a * clamp((1.0 - abs(across)) / fwidth(across), 0.0, 1.0)); }
