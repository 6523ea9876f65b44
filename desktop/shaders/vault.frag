#include scene
#include output

in vec4 paint;
out vec4 color;

void main() { color = asPainted(paint.rgb, paint.a); }
