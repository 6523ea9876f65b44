// Softens the worst steps of slanting edges: a pixel that differs from its neighbours takes some of them in.
in vec2 uv;
out vec4 color;
uniform sampler2D world;

void main() {
    vec2 pixel = 1.0 / vec2(textureSize(world, 0));
    vec3 middle = texture(world, uv).rgb;
    // Each reads between four pixels.
    vec3 a = texture(world, uv + pixel * vec2(0.5, 1.0)).rgb, b = texture(world, uv - pixel * vec2(0.5, 1.0)).rgb;
    vec3 c = texture(world, uv + pixel * vec2(-1.0, 0.5)).rgb, d = texture(world, uv - pixel * vec2(-1.0, 0.5)).rgb;
    vec3 around = (a + b + c + d) * 0.25, difference = abs(around - middle);
    float edge = clamp((difference.r + difference.g + difference.b) * 4.0 - 0.12, 0.0, 0.6);
    color = vec4(mix(middle, around, edge), 1.0);
}
