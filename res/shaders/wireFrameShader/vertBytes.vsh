// Passes on the place on the resting body, so that lines stay where they are while the model moves.
#include "shaders/parts/skinning.glsl"

in vec3 a_position;
out vec3 v_position;

void main() {
  v_position = a_position;
  gl_Position = uProjection * (uModelView * vec4(vec4(a_position, 1) * joints(), 1));
}
