// The picture out of focus under two tints: each point counts less the further it is away.
#include "shaders/parts/color.glsl"

in vec2 TextureCoordOut;
uniform vec4 u_color;  // of the node
uniform vec4 c_color;
uniform vec2 resolution;  // of the picture, in pixels
uniform float blurRadius;
uniform float sampleNum;  // steps in the radius

vec4 blurred() {
  if (blurRadius <= 0.0 || sampleNum <= 1.0) return texture(uTexture, TextureCoordOut);
  float size = blurRadius / sampleNum, total = 0.0;
  vec4 sum = vec4(0);
  for (float x = -blurRadius; x < blurRadius; x += size)
    for (float y = -blurRadius; y < blurRadius; y += size) {
      float weight = (blurRadius - abs(x)) * (blurRadius - abs(y));
      sum += texture(uTexture, TextureCoordOut + vec2(x, y) / resolution) * weight;
      total += weight;
    }
  return sum / total;
}

void main() { fragColor = blurred() * shown(u_color) * shown(c_color); }
