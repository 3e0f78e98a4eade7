#include "shaders/parts/skinning.glsl"

in vec3 a_position, a_normal;
in vec2 a_texCoord;
out vec2 TextureCoordOut;
out vec3 Normal, FragPos;  // in the space of the camera

void main() {
  vec4 position = uModelView * vec4(vec4(a_position, 1) * joints(), 1);
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  // The models for this program are turned: their sides face the front.
  Normal = uNormalMatrix * a_normal.zyx;
  FragPos = position.xyz;
  gl_Position = uProjection * position;
}
