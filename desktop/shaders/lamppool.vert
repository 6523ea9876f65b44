// The light on the deck below a lamp. Only a few lamps shine on what is around them: this stands in for all the others.
#include scene
#include instance
#include light
#include deck

out vec2 at;
flat out vec3 light;

void main() {
    at = vertexPlace.xy * 2.0;
    vec3 place = vec3(rowX.w, rowY.w, rowZ.w);
    float share = place.y < 5.0 ? 1.0 : 0.0;
    // Far off, buildings show their tiny forms, which no lamp lights.
    bool isNear = distance(camera.xyz, place) < 100.0;
    for (int i = 0; i < int(viewport.w); i++)
        if (isNear && distance(lampPlaces[i].xyz, place) < 0.01) share *= 1.0 - lampColors[i].a;
    // It multiplies what is painted there, which the evening sky has made bright already.
    float darkness = min(0.24 / (ambientAbove.r + ambientAbove.g + ambientAbove.b), 1.0);
    light = toLinear(tint.rgb) * tint.a * share * darkness * min(ambientAbove.w / 1.6, 1.0) * (1.0 - fog(place));
    gl_Position = onDeck(place.xz + at * (share > 0.0 ? 3.6 : 0.0));
}
