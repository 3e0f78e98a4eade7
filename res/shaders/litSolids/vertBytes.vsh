// The colour of a vertex holds its normal.
in vec4 a_position, a_color;
out vec3 v_normal, v_position;

void main() {
  v_normal = uNormalMatrix * a_color.xyz;
  v_position = a_position.xyz;
  gl_Position = uTransform * a_position;
}
