#include "shaders/parts/skinning.glsl"

in vec3 a_position, a_normal;
in vec2 a_texCoord;
out vec2 TextureCoordOut;
out vec3 v_normal, v_position;  // in the space of the camera

void main() {
  mat3x4 moves = joints();
  vec4 position = uModelView * vec4(vec4(a_position, 1) * moves, 1);
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  v_normal = uNormalMatrix * (vec4(a_normal, 0) * moves);
  v_position = position.xyz;
  gl_Position = uProjection * position;
}
