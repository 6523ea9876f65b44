#include scene
#include instance

uniform vec4 tiles;     // how often the image repeats, and where it begins

out vec2 uv;
out vec4 paint;

void main() {
    uv = vec2(vertexPlace.x + 0.5, 0.5 - vertexPlace.y) * tiles.xy + tiles.zw;
    paint = tint;
    gl_Position = toClip * vec4(worldPlace(), 1.0);
}
