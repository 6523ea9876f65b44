// Two triangles for each cell of the outline's grid; where no edge is near, they shrink to a point.
out vec2 uv;

uniform sampler2D mask, cells;
uniform vec4 grid;   // as in outlinecells.frag

void main() {
    int number = gl_VertexID / 6, corner = gl_VertexID % 3 + gl_VertexID % 6 / 3;
    ivec2 cell = ivec2(number % int(grid.w), number / int(grid.w));
    vec2 at = vec2(cell) + vec2(corner & 1, corner >> 1) * texelFetch(cells, cell, 0).r;
    uv = (grid.xy + at * grid.z) / vec2(textureSize(mask, 0));
    gl_Position = vec4(uv * 2.0 - 1.0, 1.0, 1.0);
}
