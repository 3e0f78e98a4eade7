// For a body that stands still: passes on the directions of light and camera, measured along the
// surface.
in vec3 a_position, a_normal, a_tangent, a_binormal;
in vec2 a_texCoord;
uniform vec3 u_lightDir, u_eyePos;  // in the space of the camera
out vec2 TextureCoordOut;
out vec3 v_eyePos, v_lightDir, v_tagent, v_normal, v_binormal;

void main() {
  vec4 position = uModelView * vec4(a_position, 1);
  v_normal = normalize(uNormalMatrix * a_normal);
  v_tagent = normalize(uNormalMatrix * a_tangent);
  v_binormal = normalize(uNormalMatrix * a_binormal);
  TextureCoordOut = vec2(a_texCoord.x, 1.0 - a_texCoord.y);
  // A vector multiplied from the left is measured along each column of the matrix.
  mat3 surface = mat3(v_tagent, v_binormal, v_normal);
  v_eyePos = (u_eyePos - position.xyz) * surface;
  v_lightDir = u_lightDir * surface;
  gl_Position = uProjection * position;
}
