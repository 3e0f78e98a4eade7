// How dense the fog is that far from the dense edge of its cell.
vec4 fogFrom(float edge) {
  float d = 1.0 - pow(edge, 0.8);
  return vec4(vec3(d * d * d), 1);
}
