#include noise
#include boxes

in vec2 across;
in vec2 listPlace;
in vec2 texel;
flat in vec4 area;
flat in vec4 clipTo;
flat in vec2 clipRadiusAndKind;
flat in vec4 boxShape;
flat in vec4 boxShadow;
flat in vec4 tinted;
flat in vec4 filled;
flat in vec4 outlined;
out vec4 color;

uniform sampler2D letters;
uniform sampler2D image;

// Clockwise from the top, for clocks and loading rings.
float swept(vec2 p) {
    if (boxShadow.w >= 1.0) return 1.0;
    float turn = atan(p.x - 0.5, p.y - 0.5) / 6.2831853;
    return step(turn < 0.0 ? turn + 1.0 : turn, boxShadow.w);
}

vec4 paintCanvas() {
    float kind = clipRadiusAndKind.y;
    vec4 shown;
    if (kind < 0.5) shown = paintBox(across, area, boxShape, boxShadow, filled, outlined);
    else if (kind < 1.5) {
        shown = texture(image, texel);
        // Only its shape: for borders.
        if (boxShape.x > 0.0) shown = vec4(shown.a);
    }
    else shown = vec4(texture(letters, texel).r);

    // Premultiplied: a tint's opacity weakens all parts alike.
    shown *= vec4(tinted.rgb, 1.0) * tinted.a * swept(across);
    if (clipTo.z < 1e8) {
        float outside = boxDistance(listPlace - clipTo.xy - clipTo.zw * 0.5, clipTo.zw * 0.5, clipRadiusAndKind.x);
        shown *= clamp(0.5 - outside, 0.0, 1.0);
    }
    return shown;
}
