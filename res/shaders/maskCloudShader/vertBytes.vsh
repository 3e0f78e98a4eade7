in vec2 a_position;
out vec4 world;

void main() {
  world = vec4(a_position, 0, 1);
  gl_Position = uProjection * world;
}
