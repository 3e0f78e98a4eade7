#include "shaders/parts/hsl.glsl"

in vec3 v_hsl;

void main() { fragColor = vec4(fromHsl(v_hsl), 1); }
