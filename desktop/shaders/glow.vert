#include scene
#include instance

void main() { gl_Position = toClip * vec4(worldPlace(), 1.0); }
