// Softens stepped edges where the image has one sample for each pixel.
in vec2 uv;
out vec4 color;
uniform sampler2D world;

float brightness(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }

float brightnessAt(vec2 offset) { return brightness(texture(world, uv + offset / vec2(textureSize(world, 0))).rgb); }

void main() {
    vec2 pixel = 1.0 / vec2(textureSize(world, 0));
    float nw = brightnessAt(vec2(-1, 1)), ne = brightnessAt(vec2(1, 1)), sw = brightnessAt(vec2(-1, -1)), se = brightnessAt(vec2(1, -1));
    float middle = brightness(texture(world, uv).rgb);
    float darkest = min(middle, min(min(nw, ne), min(sw, se))), lightest = max(middle, max(max(nw, ne), max(sw, se)));

    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    float soften = max((nw + ne + sw + se) * 0.03125, 1.0 / 128.0);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + soften), -8.0, 8.0) * pixel;
    vec3 near = 0.5 * (texture(world, uv - along / 6.0).rgb + texture(world, uv + along / 6.0).rgb);
    vec3 wide = near * 0.5 + 0.25 * (texture(world, uv - along * 0.5).rgb + texture(world, uv + along * 0.5).rgb);
    float reached = brightness(wide);
    color = vec4(reached < darkest || reached > lightest ? near : wide, 1.0);
}
