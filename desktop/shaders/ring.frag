// Shows a radius on the water: one colour where drifters can swim, another beyond.
#include scene
#include output

in vec2 place;
flat in vec2 middle;
out vec4 color;

uniform float _SelectionDistance;
uniform vec4 _SelectionColor;
uniform vec4 _OutsideSwimmingCollor;
uniform float _SwimmingRange;
uniform vec4 _SwimmingCenter;
uniform float _OutsideSwimmingRangeOpacityMultiplier;

void main() {
    vec2 out_ = place - middle;
    float far = length(out_), inward = _SelectionDistance - far;
    if (inward < 0.0) discard;
    float width = clamp(_SelectionDistance * 0.012, 0.18, 1.2);
    float dashes = smoothstep(0.3, 0.4, abs(fract(atan(out_.y, out_.x) * 7.6394 + camera.w * 0.08) - 0.5));
    float rim = smoothstep(width, width * 0.5, inward) * (0.55 + 0.45 * dashes);
    float within = 0.07 + 0.10 * smoothstep(width * 8.0, 0.0, inward);

    bool swims = distance(place, _SwimmingCenter.xz) <= _SwimmingRange;
    vec4 line = swims ? _SelectionColor : _OutsideSwimmingCollor;
    float fill = swims ? 1.0 : _OutsideSwimmingRangeOpacityMultiplier;
    color = asPainted(pow(line.rgb, vec3(1.0 / 2.2)), line.a * max(rim, within * fill));
}
