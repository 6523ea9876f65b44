// The sky dome's ribs and hem. Pulses of light run down them, and they fade where they would fill the camera's view.
#include scene
#include instance

out vec4 paint;

void main() {
    vec3 place = worldPlace();
    float height = vertexPlace.y;
    float hem = 1.0 - smoothstep(0.0, 0.3, height), rib = smoothstep(0.3, 0.38, height);
    float pulse = 0.85 + 0.15 * sin(height * 9.0 + camera.w * 1.4);
    float clearView = smoothstep(20.0, 70.0, distance(place, camera.xyz));
    paint = vec4(mix(tint.rgb, vec3(1.0), 0.45 * rib), tint.a * (0.04 + 0.45 * hem + 0.42 * rib) * pulse * clearView);
    gl_Position = toClip * vec4(place, 1.0);
}
