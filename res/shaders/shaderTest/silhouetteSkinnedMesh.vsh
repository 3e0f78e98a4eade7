#include "shaders/parts/color.glsl"
#include "shaders/parts/skinning.glsl"

in vec3 a_position;
uniform vec4 u_silhouetteColor;
out vec4 color;

void main() {
  // In the fragment stage, software renderers get a product of two inputs wrong.
  color = shown(u_silhouetteColor);
  gl_Position = uTransform * vec4(vec4(a_position, 1) * joints(), 1);
}
