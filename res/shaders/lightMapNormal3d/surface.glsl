// Hands on where light and eye are, measured along the surface.
uniform vec3 lightPos, viewPos;  // seen from the eye
out vec2 TextureCoordOut;
out vec3 Normal, Tangent, Binormal;
out vec3 tangentLightPos, tangentViewPos, tangentFragPos;

void handOn(vec3 position, vec3 normal, vec3 tangent, vec3 binormal) {
  Normal = normalize(uNormalMatrix * normal);
  Tangent = normalize(uNormalMatrix * tangent);
  Binormal = normalize(uNormalMatrix * binormal);
  // What stands left of the matrix is measured along each of its columns.
  mat3 surface = mat3(Tangent, Binormal, Normal);
  tangentLightPos = lightPos * surface;
  tangentViewPos = viewPos * surface;
  tangentFragPos = position * surface;
}
