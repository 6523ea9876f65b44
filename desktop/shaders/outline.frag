// A line where a marked shape ends, or passes in front of another one.
in vec2 uv;
out vec4 color;

uniform sampler2D mask;   // a: 0 outside, from 0.5 on inside, more for marks that lie over others
uniform vec2 width;       // of the line, as part of the image

float covered(vec4 at) { return min(at.a * 2.0, 1.0); }

void main() {
    vec4 here = texture(mask, uv), around = vec4(0.0);
    for (int i = 0; i < 12; i++) {
        float turn = float(i) * 0.5235988;
        vec4 there = texture(mask, uv + vec2(cos(turn), sin(turn)) * width);
        if (there.a > around.a) around = there;
    }
    float line = max(covered(around) - covered(here), step(0.505, here.a) * step(here.a + 0.01, around.a));
    color = vec4(around.rgb / max(covered(around), 0.01), 1.0) * line;
}
