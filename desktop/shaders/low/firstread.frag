// Colours nothing: it only reads the images that the rest of the frame needs.
out vec4 color;
uniform sampler2D world, worldDepth, layer;

void main() {
    ivec2 corner = ivec2(0);
    color = texelFetch(world, corner, 0) + texelFetch(worldDepth, corner, 0) + texelFetch(layer, corner, 0);
}
