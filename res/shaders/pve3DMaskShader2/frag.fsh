// Draws white, denser where the second picture is dark.
#include "shaders/parts/color.glsl"

in vec2 TextureCoordOut;
uniform float alpha;
uniform sampler2D textrue2;

void main() {
  float mask = texel(textrue2, TextureCoordOut).r;
  fragColor = shown(vec4(1, 1, 1, clamp(alpha * (1.5 - mask), 0.0, 1.0)));
}
