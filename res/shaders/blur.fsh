// Blurs a picture along one axis. Two passes blur the picture along both.
#include "shaders/parts/tentBlur.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform vec2 axis;

vec4 blurred() {
  if (!blurs()) return texture(uTexture, v_texCoord);
  float size = blurRadius / sampleNum, total = 0.0;
  vec4 sum = vec4(0);
  for (float at = -blurRadius; at < blurRadius; at += size) {
    sum += texture(uTexture, v_texCoord + axis * at / resolution) * weightAt(at);
    total += weightAt(at);
  }
  return sum / total;
}

void main() { fragColor = blurred() * v_fragmentColor; }
