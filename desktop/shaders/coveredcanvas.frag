// A canvas that things in front of it hide. The window has no depth of its own, so it reads the world's.
#include canvas

uniform sampler2D worldDepth;
uniform mat4 toClip;
uniform vec4 nearer;    // added to a place in clip space, it brings it a little towards the camera

void main() {
    vec4 clip = toClip * vec4(listPlace, 0.0, 1.0);
    float solid = textureLod(worldDepth, clip.xy / clip.w * 0.5 + 0.5, 0.0).r;
    float own = (clip.z + nearer.z) / (clip.w + nearer.w) * 0.5 + 0.5;
    color = paintCanvas() * step(own, solid);
}
