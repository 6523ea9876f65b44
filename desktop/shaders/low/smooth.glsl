// Softens the worst steps of slanting edges: a pixel that differs from its neighbours takes some of them in.
// STRETCHED says that the world's image has another size than the window, and its pixels must be blended.
in vec2 uv;
out vec4 color;
uniform sampler2D world;

void main() {
    vec2 corner = 0.5 / vec2(textureSize(world, 0));
#ifdef STRETCHED
    vec3 middle = texture(world, uv).rgb;
#else
    vec3 middle = texelFetch(world, ivec2(gl_FragCoord.xy), 0).rgb;
#endif
    // Each is the mean of four pixels, of which one is the middle.
    vec3 a = texture(world, uv + corner).rgb, b = texture(world, uv - corner).rgb;
    vec3 around = ((a + b) * 2.0 - middle) / 3.0, difference = abs(around - middle);
    float edge = clamp((difference.r + difference.g + difference.b) * 4.0 - 0.12, 0.0, 0.6);
    color = vec4(mix(middle, around, edge), 1.0);
}
