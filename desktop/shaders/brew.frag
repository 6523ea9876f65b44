#include scene
#include output

in vec3 paint;
in float height;
out vec4 color;

uniform float fill;

void main() {
    if (height > fill) discard;
    color = asLit(paint, 1.0);
}
