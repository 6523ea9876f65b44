// The vertex shader of all that lies flat on the sea chart.
#include scene
#include instance

out vec4 paint;
out vec2 place;     // on the chart
out vec2 local;     // on the mesh

void main() {
    vec3 world = worldPlace();
    paint = vertexColor * tint;
    place = world.xz;
    local = vertexPlace.xz;
    gl_Position = toClip * vec4(world, 1.0);
}
