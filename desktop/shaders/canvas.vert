// A box, an image or a letter of a canvas; four vertices for each.
layout(location = 0) in vec4 originAndAcross;
layout(location = 1) in vec4 upAndMore;      // z: clip radius, w: kind
layout(location = 2) in vec4 source;         // box: size in units, margin, pixels per unit; others: place and size in the texture
layout(location = 3) in vec4 clipArea;       // lowest corner and size
layout(location = 4) in vec4 shape;          // radius, outline width, wave, grain
layout(location = 5) in vec4 shadow;         // darkness, drop, softness; w: sweep
layout(location = 6) in vec4 tint;
layout(location = 7) in vec4 fill;
layout(location = 8) in vec4 outline;

uniform mat4 toClip;

out vec2 across;       // 0 to 1 over the thing itself
out vec2 listPlace;
out vec2 texel;
flat out vec4 area;
flat out vec4 clipTo;
flat out vec2 clipRadiusAndKind;
flat out vec4 boxShape;
flat out vec4 boxShadow;
flat out vec4 tinted;
flat out vec4 filled;
flat out vec4 outlined;

void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    bool isBox = upAndMore.w < 0.5;
    // Shadows and outlines reach beyond the box.
    across = isBox ? corner + (corner * 2.0 - 1.0) * source.z / source.xy : corner;
    listPlace = originAndAcross.xy + originAndAcross.zw * across.x + upAndMore.xy * across.y;
    texel = source.xy + source.zw * vec2(corner.x, 1.0 - corner.y);
    area = source;
    clipTo = clipArea;
    clipRadiusAndKind = upAndMore.zw;
    boxShape = shape;
    boxShadow = shadow;
    tinted = tint;
    filled = fill;
    outlined = outline;
    gl_Position = toClip * vec4(listPlace, 0.0, 1.0);
}
