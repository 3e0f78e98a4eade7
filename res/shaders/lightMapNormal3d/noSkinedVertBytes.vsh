#include "shaders/lightMapNormal3d/surface.glsl"

in vec4 a_position;
in vec3 a_normal, a_tangent, a_binormal;
in vec2 a_texCoord;

void main() {
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  handOn((uModelView * a_position).xyz, a_normal, a_tangent, a_binormal);
  Tangent = a_tangent;
  Binormal = a_binormal;
  gl_Position = uTransform * a_position;
}
