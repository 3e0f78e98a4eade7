// The colour of a vertex holds its hue, saturation and lightness.
in vec4 a_position, a_color;
out vec3 v_hsl;

void main() {
  v_hsl = a_color.xyz;
  gl_Position = uTransform * a_position;
}
