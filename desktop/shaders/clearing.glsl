// Metres to what the player looks at, for fog. Over his town, an ellipse of a middle and half a size, they count less: he must be
// able to read it to its far end while the sea round it fades.
float awayFromTown(vec2 place, vec2 seen, vec4 town) {
    float away = distance(place, seen);
    if (town.z <= 0.0) return away;
    vec2 way = place - town.xy;
    float outside = length(way) * max(0.0, 1.0 - 1.0 / max(length(way / town.zw), 0.01));
    return min(away, outside + 0.42 * away);
}
