// A face that shines by itself, as a lantern's pane does.
#include scene
#include output

out vec4 color;

uniform vec4 _BaseColor;

void main() { color = asLit(_BaseColor.rgb, 1.0); }
