#include "shaders/lightNormalMesh/surface.glsl"

in vec3 a_position, a_normal, a_tangent, a_binormal;
in vec2 a_texCoord;

void main() {
  vec4 position = uModelView * vec4(a_position, 1);
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  handOn(position.xyz, a_normal, a_tangent, a_binormal);
  gl_Position = uProjection * position;
}
