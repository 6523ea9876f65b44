// Rain, snow and motes: a box of specks ahead of the camera, drawn out along their way.
#include speck
#include output

uniform vec4 paint;
uniform float fall;      // metres a second
uniform float drift;     // times the wind
uniform float flutter;   // metres to and fro
uniform float size;      // radius in metres
uniform float streak;    // seconds of its way that a speck shows

flat out vec4 shade;

const float box = 26.0;

void main() {
    vec3 seed = speckSeed();
    float own = fract(seed.x * 91.7), time = viewport.z;
    vec3 velocity = (_Wind.xyz * _Wind.w * drift - vec3(0.0, fall, 0.0)) * (0.8 + 0.4 * own);
    vec3 ahead = normalize(vec3(toClip[0].w, toClip[1].w, toClip[2].w));
    vec3 place = wrapped(seed * box + velocity * time, camera.xyz + ahead * (box * 0.5 + 3.0), box);
    place.xz += flutter * sin(time * (0.7 + own) + seed.zy * 40.0);

    vec3 way = place - camera.xyz;
    float far = length(way);
    vec3 across = normalize(cross(velocity, way)), along = cross(way / far, across);
    // Thinner than a pixel it would break into dashes.
    float radius = max(size * (0.6 + 0.8 * fract(seed.y * 57.3)), far * 0.7 / viewport.y);
    at = speckCorner();
    place += (across * at.x * radius + along * at.y * (radius + streak * abs(dot(velocity, along)))) * speckShown();
    shade = asLit(paint.rgb * speckLight() * 1.5, paint.a * smoothstep(3.0, 7.0, far));
    gl_Position = toClip * vec4(place, 1.0);
}
