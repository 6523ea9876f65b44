// Shade and light that lie on the decks, without knowing where the decks are.
const float deckHeight = 0.6;

// Looks as if it lay at the deck's height, but is as near as if it lay higher: rocking decks and quays don't cover it.
vec4 onDeck(vec2 place) {
    float nearer = 0.27 / max(camera.y - deckHeight, 0.5);
    return toClip * vec4(mix(vec3(place.x, deckHeight, place.y), camera.xyz, nearer), 1.0);
}
