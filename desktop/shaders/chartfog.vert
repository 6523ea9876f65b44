// The stains of the paper are broad: they are worked out for each vertex.
#include scene
#include instance
#include noise

out vec4 paint;
out vec2 place;
out vec2 local;

void main() {
    vec3 world = worldPlace();
    float stain = noise(world.xz / 420.0) * 0.65 + scatter(floor(world.xz / 40.0) * 0.173) * 0.2;
    paint = vec4(mix(vec3(1.03, 1.035, 1.05), vec3(0.95, 0.925, 0.87), stain), vertexColor.a);
    place = world.xz;
    local = vertexPlace.xz;
    gl_Position = toClip * vec4(world, 1.0);
}
