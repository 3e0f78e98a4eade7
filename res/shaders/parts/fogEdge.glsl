// Returns how dense the fog is at a distance from the dense edge of its cell.
vec4 fogFrom(float edge) {
  float d = 1.0 - pow(edge, 0.8);
  return vec4(vec3(d * d * d), 1);
}
