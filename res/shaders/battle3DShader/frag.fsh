// A picture multiplied by two colours. Its transparent parts are cut out.
#include "shaders/parts/color.glsl"

const float kLeastOpacity = 0.0001;

in vec2 TextureCoordOut;
uniform vec4 u_color;  // the node's colour
uniform vec4 c_color;

void main() {
  vec4 color = texture(uTexture, TextureCoordOut);
  if (color.a < kLeastOpacity) discard;
  fragColor = color * shown(u_color) * shown(c_color);
}
