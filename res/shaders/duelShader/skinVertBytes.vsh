#include "shaders/parts/skinning.glsl"

in vec3 a_position;
in vec2 a_texCoord;
out vec2 TextureCoordOut;

void main() {
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  gl_Position = uProjection * (uModelView * vec4(vec4(a_position, 1) * joints(), 1));
}
