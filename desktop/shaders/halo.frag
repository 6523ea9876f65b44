// Light that hangs in the mist around a lamp: the nearer a glance passes by it, the more it sees.
#include scene
#include output

in vec3 place;
out vec4 color;

uniform vec4 PointLightPosition;
uniform vec4 PointLightColor;
uniform float PointLightIntensity;
uniform float PointLightExponent;
uniform float coverage;   // 1 when it hides what lies behind it, 0 when it only adds light

void main() {
    vec3 way = normalize(place - camera.xyz), toLamp = PointLightPosition.xyz - camera.xyz;
    float by = length(cross(way, toLamp));
    float glow = PointLightIntensity / pow(1.0 + by * 2.0, max(PointLightExponent, 1.0) * 2.0);
    glow *= 1.0 - smoothstep(1.0, 2.8, by);   // gone before the plane ends
    color = vec4(asLit(PointLightColor.rgb * glow, 1.0).rgb, coverage * min(glow, 1.0));
}
