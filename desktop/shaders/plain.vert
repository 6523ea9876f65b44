#include scene
#include instance

out vec4 paint;

void main() {
    paint = vec4(vertexColor.rgb * tint.rgb, vertexColor.a * tint.a);
    gl_Position = toClip * vec4(worldPlace(), 1.0);
}
