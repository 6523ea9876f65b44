// The sky as four vertices' worth of colour: a gradient needs no more.
#include scene
#include tone

uniform ivec2 grid;
out vec3 shade;

void main() {
    vec2 at = vec2(gl_VertexID % (grid.x + 1), gl_VertexID / (grid.x + 1)) / vec2(grid) * 2.0 - 1.0;
    vec4 a = fromClip * vec4(at, -1.0, 1.0), b = fromClip * vec4(at, 1.0, 1.0);
    vec3 way = normalize(b.xyz / b.w - a.xyz / a.w);
    float height = max(way.y, 0.0);
    vec3 light = mix(horizon.rgb, skyTop.rgb, pow(smoothstep(0.0, 0.6, height), 0.55));
    light += sun.rgb * pow(max(dot(way, sunDirection.xyz), 0.0), 12.0) * 0.06;
    shade = tone(light);
    gl_Position = vec4(at, 1.0, 1.0);
}
