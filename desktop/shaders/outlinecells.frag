// One pixel for each cell of the outline's grid: 1 where the mask isn't the same all over the cell and around it.
out vec4 color;

uniform sampler2D mask;
uniform vec4 grid;     // lower left corner and side of a cell, in pixels; cells across
uniform float reach;   // pixels

void main() {
    vec2 pixel = 1.0 / vec2(textureSize(mask, 0)), corner = grid.xy + floor(gl_FragCoord.xy) * grid.z;
    float least = 1.0, most = 0.0;
    // Each look-up lies between four pixels.
    for (float y = 1.0 - reach; y < grid.z + reach; y += 2.0)
        for (float x = 1.0 - reach; x < grid.z + reach; x += 2.0) {
            float there = textureLod(mask, (corner + vec2(x, y)) * pixel, 0.0).a;
            least = min(least, there);
            most = max(most, there);
        }
    color = vec4(most > least ? 1.0 : 0.0);
}
