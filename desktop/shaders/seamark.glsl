// The vertex shader of marks that come and go on the waves around what the player looks at.
#include speck
#include waves
#include light
#include output

uniform vec4 paint;
uniform vec4 nightGlow;   // light of its own in the dark
uniform float area;       // metres across
uniform float size;       // radius in metres
uniform float stretch;    // how much longer it is along the wind
uniform float drift;      // times the wind
uniform float life;       // seconds
uniform float shelter;    // metres beside the player's town in which it fades away; 0 where it also shows between the rafts
uniform vec4 _Town;       // its middle and half its size

flat out vec4 shade;
flat out vec2 mark;       // x: its age from 0 to 1, y: a random number

void main() {
    vec3 seed = speckSeed();
    float lives = viewport.z / life + seed.y;
    // Each life begins in another place.
    vec3 home = (seed + mod(floor(lives), 64.0) * fract(seed.zxy * 13.7)) * area;
    vec3 middle = wrapped(home + _Wind.xyz * _Wind.w * drift * life * fract(lives), _PlayerPosition.xyz, area);
    mark = vec2(fract(lives), fract(seed.y * 57.3));

    at = speckCorner();
    vec2 offset = (vec2(_Wind.z, -_Wind.x) * at.x + _Wind.xz * at.y * (1.0 + stretch)) * size * (0.5 + mark.y) * speckShown();
    vec3 place = vec3(middle.x + offset.x, 0.0, middle.z + offset.y);
    place.y = waveHeight(place.xz) + 0.04;

    float edge = smoothstep(0.5, 0.36, distance(middle.xz, _PlayerPosition.xz) / area);
    vec2 outside = abs(middle.xz - _Town.xy) - _Town.zw;
    if (shelter > 0.0) edge *= clamp(max(outside.x, outside.y) / shelter, 0.0, 1.0);
    shade = asLit(paint.rgb * speckLight() + nightGlow.rgb * ambientAbove.w, paint.a * edge * (1.0 - fog(place)));
    // A little towards the camera: the sea is drawn with a coarser grid, and would cut into it.
    gl_Position = toClip * vec4(mix(place, camera.xyz, 0.006), 1.0);
}
