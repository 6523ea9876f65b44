// Wood, paper, slots and buttons, painted from nothing but their size.
float boxDistance(vec2 p, vec2 half_, float radius) {
    vec2 q = abs(p) - half_ + radius;
    return min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - radius;
}

vec3 wood(vec3 base, vec2 at, vec2 size, float seed) {
    float boards = max(1.0, floor(size.y / 30.0 + 0.5)), height = size.y / boards;
    float board = floor(at.y / height), inBoard = at.y - board * height;
    vec3 c = base * (0.94 + 0.12 * scatter(vec2(board, seed)));
    float grain = noise(vec2(at.x * 0.012 + board * 7.0 + seed, at.y * 0.55)) + 0.5 * noise(vec2(at.x * 0.05 + board * 3.0, at.y * 1.3));
    c *= 0.90 + 0.14 * grain;
    float ring = abs(fract(noise(vec2(at.x * 0.006 + board * 11.0, inBoard * 0.09 + board)) * 5.0) - 0.5);
    c *= 1.0 - 0.07 * smoothstep(0.12, 0.0, ring);
    if (boards > 1.0) c *= mix(0.62, 1.0, smoothstep(0.0, 1.6, inBoard)) * (1.0 + 0.10 * smoothstep(3.6, 1.8, inBoard) * step(1.6, inBoard));
    return c;
}

vec3 paper(vec3 base, vec2 at, float down, float edge, float seed) {
    vec3 c = base * (0.985 + 0.03 * noise(at * 0.5) + 0.02 * noise(at * 0.05 + seed));
    return c * (1.01 - 0.05 * down) * mix(0.88, 1.0, smoothstep(0.0, -9.0, edge));
}

// Premultiplied colour. across: 0 to 1 over the box, +y up.
vec4 paintBox(vec2 across, vec4 area, vec4 shape, vec4 shadow, vec4 fill, vec4 line) {
    vec2 size = area.xy, at = vec2(across.x, 1.0 - across.y) * size, fromMiddle = at - size * 0.5;
    float pixel = 1.0 / area.w, radius = min(shape.x, min(size.x, size.y) * 0.5), seed = fract(size.x * 0.137 + size.y * 0.071) * 31.0;
    float edge = boxDistance(fromMiddle, size * 0.5, radius);
    if (shape.z > 0.0) edge += (noise(at * 0.06 + seed) - 0.5) * shape.z;

    vec3 c = fill.rgb;
    float down = clamp(at.y / size.y, 0.0, 1.0);
    int grain = int(shape.w);
    if (grain == 1) c = wood(c, at, size, seed);
    else if (grain == 2) c = paper(c, at, down, edge, seed);
    else if (grain == 3) c *= mix(0.80, 1.03, smoothstep(0.0, 0.22, down));
    else if (grain == 4) c *= mix(1.10, 0.90, down);
    if (grain == 1 || grain == 4) {
        // A light upper and a dark lower inner edge make it stand out.
        float rim = smoothstep(shape.y * 0.5 + 2.8, shape.y * 0.5 + 1.2, -edge);
        c += rim * clamp(-fromMiddle.y / (size.y * 0.5) * 3.0, -1.0, 1.0) * (grain == 4 ? 0.16 : 0.10);
    }

    float inside = smoothstep(pixel * 0.6, -pixel * 0.6, edge) * fill.a;
    vec4 shown = vec4(clamp(c, 0.0, 1.0), 1.0) * inside;
    if (shape.y > 0.0) {
        float ring = smoothstep(pixel * 0.6, -pixel * 0.6, abs(edge) - shape.y * 0.5) * line.a;
        shown = shown * (1.0 - ring) + vec4(line.rgb, 1.0) * ring;
    }
    if (shadow.x > 0.0) {
        float away = boxDistance(fromMiddle - vec2(0.0, shadow.y), size * 0.5, radius);
        float dark = smoothstep(shadow.z, -2.0, away);
        shown += vec4(0.10, 0.06, 0.05, 1.0) * dark * dark * shadow.x * (1.0 - shown.a);
    }
    return shown;
}
