#include "shaders/parts/color.glsl"

in vec4 a_position;
in vec2 a_texCoord;
uniform vec4 line_color;
uniform vec4 u_color;  // the node's colour
out vec2 v_texCoord;
out vec4 v_fragmentColor;

void main() {
  v_texCoord = a_texCoord;
  v_fragmentColor = shown(line_color) * shown(u_color);
  gl_Position = uTransform * a_position;
}
