#include "shaders/parts/color.glsl"

in vec4 a_position;
uniform vec4 line_color;
out vec4 color;

void main() {
  // In the fragment stage, software renderers get a product of two inputs wrong.
  color = shown(line_color);
  gl_Position = uTransform * a_position;
}
