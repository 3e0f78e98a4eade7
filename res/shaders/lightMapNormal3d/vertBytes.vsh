#include "shaders/lightMapNormal3d/surface.glsl"
#include "shaders/parts/skinning.glsl"

in vec3 a_position, a_normal, a_tangent, a_binormal;
in vec2 a_texCoord;

void main() {
  mat3x4 moves = joints();
  vec4 position = uModelView * vec4(vec4(a_position, 1) * moves, 1);
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  handOn(position.xyz, vec4(a_normal, 0) * moves, vec4(a_tangent, 0) * moves,
         vec4(a_binormal, 0) * moves);
  gl_Position = uProjection * position;
}
