#include scene
#include instance

out vec4 paint;
out float across;

void main() {
    paint = tint;
    // A ribbon's vertices lie by turns on its left and right edge.
    across = float(gl_VertexID & 1) * 2.0 - 1.0;
    gl_Position = toClip * vec4(worldPlace(), 1.0);
}
