// Fills the area of the clouds with one colour.
#include "shaders/cloudShader/area.glsl"
#include "shaders/parts/color.glsl"

void main() { fragColor = shown(u_color) * share(); }
