#include scene
#include noise
#include skylight

in vec2 uv;
out vec4 color;

void main() {
    vec4 a = fromClip * vec4(uv * 2.0 - 1.0, -1.0, 1.0), b = fromClip * vec4(uv * 2.0 - 1.0, 1.0, 1.0);
    color = vec4(skyLight(normalize(b.xyz / b.w - a.xyz / a.w)), 1.0);
}
