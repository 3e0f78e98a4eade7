// Passes on the places of light and camera, measured along the surface.
uniform vec3 lightPos, viewPos;  // in the space of the camera
out vec2 TextureCoordOut;
out vec3 Normal, Tangent, Binormal;
out vec3 tangentLightPos, tangentViewPos, tangentFragPos;

void handOn(vec3 position, vec3 normal, vec3 tangent, vec3 binormal) {
  Normal = normalize(uNormalMatrix * normal);
  Tangent = normalize(uNormalMatrix * tangent);
  Binormal = normalize(uNormalMatrix * binormal);
  // A vector multiplied from the left is measured along each column of the matrix.
  mat3 surface = mat3(Tangent, Binormal, Normal);
  tangentLightPos = lightPos * surface;
  tangentViewPos = viewPos * surface;
  tangentFragPos = position * surface;
}
