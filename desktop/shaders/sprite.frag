#include scene
#include output

in vec2 uv;
in vec4 paint;
out vec4 color;

uniform sampler2D image;

void main() {
    vec4 seen = texture(image, uv);
    if (seen.a < 0.004) discard;
    color = asPainted(seen.rgb / seen.a * paint.rgb, seen.a * paint.a);
}
