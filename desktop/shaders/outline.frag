// A line where a marked shape ends, as wide at every size of the window.
in vec2 uv;
out vec4 color;

uniform sampler2D mask;
uniform vec2 width;   // of the line, as part of the picture

void main() {
    vec4 here = texture(mask, uv);
    vec4 around = vec4(0.0);
    for (int i = 0; i < 12; i++) {
        float turn = float(i) * 0.5235988;
        vec4 there = texture(mask, uv + vec2(cos(turn), sin(turn)) * width);
        if (there.a > around.a) around = there;
    }
    color = vec4(around.rgb, 1.0) * around.a * (1.0 - here.a);
}
