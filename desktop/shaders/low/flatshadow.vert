// The town's shadow without a shadow map: every vertex slides along the sunlight down to the decks, or to the sea.
#include scene
#include instance
#include light
#include deck

out float clearness;

void main() {
    vec3 place = worldPlace();
    // Floors, their edges and what floats beside them would shade themselves: they shade only the sea.
    const float highestFloor = 0.98;
    bool isLow = place.y < (abs(worldNormal().y) > 0.6 ? highestFloor : 0.5);
    gl_ClipDistance[0] = isLow ? 0.0 : place.y - highestFloor + 0.02;
    place.xz -= sunDirection.xz / max(sunDirection.y, 0.2) * max(place.y - (isLow ? 0.0 : deckHeight), 0.0);
    // A little above the waves, or they would cut holes into it.
    place.y = 0.13;
    // Under a mist the sun casts hardly any.
    clearness = (1.0 - fog(place)) * (1.0 - 0.85 * ground.w);
    gl_Position = isLow ? toClip * vec4(place, 1.0) : onDeck(place.xz);
}
