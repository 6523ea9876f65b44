uniform vec4 part;   // lower left and upper right corner, from -1 to 1

void main() { gl_Position = vec4(mix(part.xy, part.zw, vec2(gl_VertexID & 1, gl_VertexID >> 1)), 0.0, 1.0); }
