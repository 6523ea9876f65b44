// The sea is a grid laid over the screen and dropped onto the water: fine nearby, coarse far away, endless.
uniform ivec2 grid;   // meshes across and up
uniform float reach; // metres

vec2 seaPoint() {
    vec2 at = vec2(gl_VertexID % (grid.x + 1), gl_VertexID / (grid.x + 1)) / vec2(grid) * 2.2 - 1.1;
    vec4 a = fromClip * vec4(at, -1.0, 1.0), b = fromClip * vec4(at, 1.0, 1.0);
    vec3 start = a.xyz / a.w, way = b.xyz / b.w - start;
    // At and above the horizon the grid is pulled down to the farthest water.
    float along = way.y < -1e-4 ? -start.y / way.y : 1e6;
    vec2 offset = way.xz * along;
    float far = length(offset);
    if (far > reach) offset *= reach / far;
    return start.xz + offset;
}
