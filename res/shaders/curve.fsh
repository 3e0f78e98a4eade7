// Repeats a picture along a line.
#include "shaders/parts/pictureArea.glsl"

in vec2 v_texCoord;
in vec4 v_fragmentColor;

void main() {
  vec2 place = vec2(repeated(v_texCoord).x, inTexture(v_texCoord).y);
  fragColor = texture(uTexture, place) * v_fragmentColor;
}
