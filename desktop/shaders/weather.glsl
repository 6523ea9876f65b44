// What the weather does to every surface: snow on what looks up, and a colour over all.
vec3 weathered(vec3 base, float up, float openness, float height) {
    // Decks are only dusted and roofs keep a tinge of their colour, or the town could no longer be read.
    float roof = smoothstep(1.2, 2.6, height);
    float snow = ground.x * mix(0.24, 0.6, roof);
    // What lies under a roof stays clear, but not what lies under the next row of shingles, or the roof would be striped.
    float reached = mix(smoothstep(0.3, 0.7, openness), smoothstep(0.0, 0.25, openness), roof);
    base = mix(base, vec3(0.82, 0.87, 0.93), snow * smoothstep(0.35, 0.75, up) * reached);
    return mix(base, base * weather.rgb, clamp(weather.w, 0.0, 1.0));
}
