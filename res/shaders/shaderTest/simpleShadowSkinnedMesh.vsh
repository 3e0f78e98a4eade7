// Lays a body flat on the ground, away from the light, as its shadow.
#include "shaders/parts/skinning.glsl"

const vec2 kFall = vec2(-0.35, -0.35);  // aside and back, as shares of a point's height

in vec3 a_position;
uniform mat4 u_matMV;
uniform vec2 u_rotate;  // cosine and sine of the rotation about the vertical axis

void main() {
  vec3 p = vec4(a_position, 1) * joints();
  vec2 turned = vec2(p.x * u_rotate.x + p.z * u_rotate.y, p.z * u_rotate.x - p.x * u_rotate.y);
  turned += kFall * p.y;
  gl_Position = uProjection * (u_matMV * vec4(turned.x, 0, turned.y, 1));
}
