// One step of spreading a silhouette.
in vec2 uv;
out vec4 color;

uniform sampler2D image;
uniform vec2 offset;
uniform float intensity;

void main() {
    vec2 turned = vec2(offset.x, -offset.y);
    color = texture(image, uv + offset) + texture(image, uv - offset) + texture(image, uv + turned) + texture(image, uv - turned);
    color *= 0.25 * intensity;
}
