// Fog over the painted world, from its depth: by distance, below a height, and in a band. LumagillGlobalFog packs the values.
#include scene
#include noise
#include clearing

in vec2 uv;
out vec4 color;

uniform sampler2D seen;
uniform sampler2D seenDepth;
uniform vec4 _PlayerPosition, _Town;
uniform vec4 _GeneralFogParams, _SceneFogParams, _SceneFogParams2, _SceneFogMode;
uniform vec4 _SceneFogColor, _HeightFogColor, _CustomHeightFogColor;
uniform vec4 _DistanceFogParams, _DistanceFogNoiseParams, _DistanceFogNoiseDirection;
uniform vec4 _HeightParams, _HeightParams2, _StandardHeightControlParams, _HeightFogNoiseParams, _HeightFogNoiseDirection;
uniform vec4 _CustomHeightParams, _CustomHeightParams2, _CustomHeightControlParams;
uniform vec4 _CustomHeightFogNoiseParams, _CustomHeightFogNoiseDirection;
uniform float _FogDebugDraw;

// By how many metres the billows move a layer's edge. shape: scale, centre offset, power, metres.
float billow(vec3 place, vec4 shape, vec4 wind) {
    place -= wind.xyz * wind.w * viewport.z;
    return (pow(layeredNoise((place.xz + place.y) * shape.x * 0.01), shape.z) * 2.0 - 1.0 + shape.y) * shape.w;
}

float awayFromPlayer(vec3 place) { return awayFromTown(place.xz, _PlayerPosition.xz, _Town); }

// Less than 1 near what the player looks at. control: radius, least, power, influence.
float mask(vec3 place, vec4 control) {
    float away = clamp(awayFromPlayer(place) / max(control.x, 0.01), 0.0001, 1.0);
    return mix(1.0, max(pow(away, control.z), control.y), control.w);
}

float distanceLayer(vec3 place) {
    float fromPlayer = awayFromPlayer(place);
    float far = _SceneFogMode.y < 0.5 ? (toClip * vec4(place, 1.0)).w : _SceneFogMode.y < 1.5 ? distance(place, camera.xyz) : fromPlayer;
    far = mix(far, fromPlayer, _DistanceFogParams.w) + _GeneralFogParams.x;
    far = max(0.0, far + _DistanceFogParams.z * billow(place, _DistanceFogNoiseParams, _DistanceFogNoiseDirection));
    float squared = _SceneFogParams.x * far;
    float clear = _SceneFogMode.x < 0.5 ? far * _SceneFogParams.z + _SceneFogParams.w
        : _SceneFogMode.x < 1.5 ? exp2(-_SceneFogParams.y * far) : exp2(-squared * squared);
    return clamp(1.0 - clear, 0.0, 1.0) * _DistanceFogParams.x;
}

// Metres of the way from the camera that lie between two heights.
float wayBetween(vec3 place, float bottom, float top) {
    float rise = abs(camera.y - place.y);
    float share = rise < 0.01 ? step(bottom, place.y) * step(place.y, top)
        : abs(clamp(camera.y, bottom, top) - clamp(place.y, bottom, top)) / rise;
    return share * distance(place, camera.xyz);
}

float heightLayer(vec3 place) {
    float top = _HeightParams.x + _HeightParams2.w * billow(place, _HeightFogNoiseParams, _HeightFogNoiseDirection);
    float thickness = wayBetween(place, -1e4, top) * _HeightParams.w * 0.1;
    return (1.0 - exp(-thickness)) * _HeightParams2.x * mask(place, _StandardHeightControlParams);
}

float bandLayer(vec3 place) {
    float bottom = _CustomHeightParams.y;
    float top = _CustomHeightParams.x
        + _CustomHeightParams2.w * billow(place, _CustomHeightFogNoiseParams, _CustomHeightFogNoiseDirection);
    float thickness = wayBetween(place, bottom, max(top, bottom)) * 0.1;
    return pow(1.0001 - exp(-thickness), _CustomHeightParams.z) * _CustomHeightParams2.x * mask(place, _CustomHeightControlParams);
}

void main() {
    float depth = texture(seenDepth, uv).r;
    if (depth >= 1.0 && _GeneralFogParams.y < 1.5) discard;
    vec4 point = fromClip * vec4(uv * 2.0 - 1.0, depth * 2.0 - 1.0, 1.0);
    vec3 place = point.xyz / point.w;

    vec3 layers = vec3(distanceLayer(place), 0.0, 0.0);
    if (_HeightParams2.x != 0.0) layers.y = heightLayer(place);
    if (_CustomHeightParams2.x != 0.0) layers.z = bandLayer(place);
    layers = clamp(layers, 0.0001, 1.0);
    float amount = clamp(1.0 - (1.0 - layers.x) * (1.0 - layers.y) * (1.0 - layers.z), _GeneralFogParams.z, _GeneralFogParams.w);

    vec3 bright = texture(seen, uv).rgb;
    amount *= 1.0 - _SceneFogParams2.x * clamp(max(bright.r, max(bright.g, bright.b)) - _SceneFogParams2.y, 0.0, 1.0);
    vec3 tint = _SceneFogColor.rgb * layers.x
        + mix(_HeightFogColor.rgb, _SceneFogColor.rgb, _SceneFogParams2.z) * layers.y
        + mix(_CustomHeightFogColor.rgb, _SceneFogColor.rgb, _SceneFogParams2.z) * layers.z;
    color = vec4(horizon.rgb * tint / (layers.x + layers.y + layers.z), 1.0) * amount;
    if (_FogDebugDraw > 0.5) color = vec4(vec3(amount), 1.0);
}
