// From light to the colours of the screen.
#include scene
#include tone

in vec2 uv;
out vec4 color;
uniform sampler2D world;
uniform sampler2D bloom;

void main() {
    vec3 shown = tone(texture(world, uv).rgb + texture(bloom, uv).rgb * 0.5);
    vec2 fromMiddle = uv - 0.5;
    color = vec4(shown * (1.0 - dot(fromMiddle, fromMiddle) * 0.22 * ground.z), 1.0);
}
