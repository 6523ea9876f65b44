#include scene
#include instance

out vec4 paint;
out float above;

void main() {
    // The model's own colours shine through; the tint says whether it may stand here.
    vec3 n = worldNormal();
    vec3 place = worldPlace();
    vec3 own = vertexColor.rgb * (0.75 + 0.25 * n.y);
    paint = vec4(mix(own, tint.rgb, 0.6), tint.a * 0.82);
    above = place.y;
    gl_Position = toClip * vec4(place, 1.0);
}
