// The boxes of boxes.glsl for machines that run every branch for every pixel: two noises serve all kinds.
float boxDistance(vec2 p, vec2 half_, float radius) {
    vec2 q = abs(p) - half_ + radius;
    return min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - radius;
}

vec4 paintBox(vec2 across, vec4 area, vec4 shape, vec4 shadow, vec4 fill, vec4 line) {
    vec2 size = area.xy, at = vec2(across.x, 1.0 - across.y) * size, fromMiddle = at - size * 0.5;
    float pixel = 1.0 / area.w, radius = min(shape.x, min(size.x, size.y) * 0.5), seed = fract(size.x * 0.137 + size.y * 0.071) * 31.0;
    float edge = boxDistance(fromMiddle, size * 0.5, radius) + (noise(at * 0.06 + seed) - 0.5) * shape.z;
    float isWood = shape.w == 1.0 ? 1.0 : 0.0, isPaper = shape.w == 2.0 ? 1.0 : 0.0, isSlot = shape.w == 3.0 ? 1.0 : 0.0, isRaised = shape.w == 4.0 ? 1.0 : 0.0;
    float down = clamp(at.y / size.y, 0.0, 1.0);

    float boards = max(1.0, floor(size.y / 30.0 + 0.5)), height = size.y / boards, board = floor(at.y / height), inBoard = at.y - board * height;
    float grain = noise(isWood > 0.5 ? vec2(at.x * 0.02 + board * 7.0 + seed, at.y * 0.7) : at * 0.5) - 0.5;
    float light = 1.0 + grain * (isWood * 0.2 + isPaper * 0.03);
    light *= mix(1.0, smoothstep(0.0, 1.6, inBoard) * 0.38 + 0.62, boards > 1.0 ? isWood : 0.0);
    light *= mix(1.0, 0.88 + 0.12 * smoothstep(0.0, -9.0, edge), isPaper);
    light *= mix(1.0, mix(0.80, 1.03, smoothstep(0.0, 0.22, down)), isSlot) * mix(1.0, 1.10 - 0.20 * down, isRaised);
    float rim = smoothstep(shape.y * 0.5 + 2.8, shape.y * 0.5 + 1.2, -edge) * clamp(1.0 - 2.0 * down, -0.34, 0.34) * 3.0;
    vec3 c = fill.rgb * light + rim * (isRaised * 0.16 + isWood * 0.10);

    float inside = clamp(0.5 - edge / pixel, 0.0, 1.0) * fill.a;
    vec4 shown = vec4(clamp(c, 0.0, 1.0), 1.0) * inside;
    float ring = clamp(0.5 - (abs(edge) - shape.y * 0.5) / pixel, 0.0, 1.0) * (shape.y > 0.0 ? line.a : 0.0);
    shown = mix(shown, vec4(line.rgb, 1.0), ring);
    float dark = smoothstep(shadow.z + 0.01, -2.0, boxDistance(fromMiddle - vec2(0.0, shadow.y), size * 0.5, radius));
    return shown + vec4(0.10, 0.06, 0.05, 1.0) * dark * dark * shadow.x * (1.0 - shown.a);
}
