// Lights a dark picture with a lamp.
#include "shaders/parts/pictureArea.glsl"

const float kDark = 0.35;

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform vec2 picture_size;
uniform vec2 LightPos;  // in pixels of the picture, from its lower left
uniform vec3 LightColor;
uniform float LightRange;

void main() {
  vec2 share = inPicture(v_texCoord);
  float away = distance(vec2(share.x, 1.0 - share.y) * picture_size, LightPos) / LightRange;
  float near = 1.0 - smoothstep(0.0, 1.0, away);
  vec4 color = texture(uTexture, v_texCoord);
  vec3 lit = color.rgb * (kDark + (1.5 - kDark) * near * LightColor);
  fragColor = vec4(min(lit, color.a), color.a) * v_fragmentColor;
}
