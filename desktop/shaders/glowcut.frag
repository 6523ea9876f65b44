// The spread silhouette with the shape itself cut out.
in vec2 uv;
out vec4 color;

uniform sampler2D image;
uniform sampler2D mask;

void main() {
    vec4 glow = texture(image, uv);
    color = glow / max(glow.a, 0.5) * (1.0 - texture(mask, uv).a);
}
