#define MAX_DIRECTIONAL_LIGHT_NUM 1
#define MAX_POINT_LIGHT_NUM 0
#define MAX_SPOT_LIGHT_NUM 0

in vec4 a_position;
in vec2 a_texCoord;
in vec3 a_normal;
out vec2 TextureCoordOut;
out vec3 v_normal;

void main() {
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  v_normal = uNormalMatrix * a_normal;
  gl_Position = uProjection * (uModelView * a_position);
}
