// A picture out of focus, multiplied by two colours.
#include "shaders/parts/color.glsl"
#include "shaders/parts/tentBlur.glsl"

in vec2 TextureCoordOut;
uniform vec4 u_color;  // the node's colour
uniform vec4 c_color;

vec4 blurred() {
  if (!blurs()) return texture(uTexture, TextureCoordOut);
  float size = blurRadius / sampleNum, total = 0.0;
  vec4 sum = vec4(0);
  for (float x = -blurRadius; x < blurRadius; x += size)
    for (float y = -blurRadius; y < blurRadius; y += size) {
      float weight = weightAt(x) * weightAt(y);
      sum += texture(uTexture, TextureCoordOut + vec2(x, y) / resolution) * weight;
      total += weight;
    }
  return sum / total;
}

void main() { fragColor = blurred() * shown(u_color) * shown(c_color); }
