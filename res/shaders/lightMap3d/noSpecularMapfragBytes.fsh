#include "shaders/lightMap3d/cutLit.glsl"

void main() { drawLit(vec3(1)); }
