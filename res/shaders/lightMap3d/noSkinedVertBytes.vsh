in vec4 a_position;
in vec3 a_normal;
in vec2 a_texCoord;
out vec2 TextureCoordOut;
out vec3 Normal, FragPos;  // in the space of the camera

void main() {
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  Normal = uNormalMatrix * a_normal;
  FragPos = (uModelView * a_position).xyz;
  gl_Position = uTransform * a_position;
}
