// How dense the fog is that far from the dense edge of its cell.
vec4 fogFrom(float edge) { return vec4(vec3(pow(1.0 - pow(edge, 0.8), 3.0)), 1); }
