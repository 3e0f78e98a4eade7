// A mesh of fog. Its cells are one unit wide and high.
in vec4 a_position;
out vec2 place;

void main() {
  place = a_position.xy;
  gl_Position = uTransform * a_position;
}
