in vec2 a_position;
out vec2 place;

void main() {
  place = a_position;
  gl_Position = uTransform * vec4(a_position, 0, 1);
}
