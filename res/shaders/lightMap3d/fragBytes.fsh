#include "shaders/lightMap3d/cutLit.glsl"

uniform sampler2D specularMap;

void main() { drawLit(texture(specularMap, TextureCoordOut).rgb); }
