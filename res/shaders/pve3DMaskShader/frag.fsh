// Draws red where the picture is dark.
#include "shaders/parts/color.glsl"

in vec2 TextureCoordOut;
uniform float alpha;

void main() {
  float mask = texel(uTexture, TextureCoordOut).r;
  fragColor = shown(vec4(1, 19.0 / 255.0, 19.0 / 255.0, clamp(alpha * (1.0 - mask), 0.0, 1.0)));
}
