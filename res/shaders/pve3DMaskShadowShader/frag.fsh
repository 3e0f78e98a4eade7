// Draws the opaque parts of a picture half transparent.
#include "shaders/parts/color.glsl"

const float kLeastOpacity = 0.3;

in vec2 TextureCoordOut;

void main() {
  vec4 color = texel(uTexture, TextureCoordOut);
  if (color.a < kLeastOpacity) discard;
  fragColor = shown(vec4(color.rgb, 0.5));
}
