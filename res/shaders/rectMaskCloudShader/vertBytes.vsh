in vec2 a_position;
uniform mat4 W_to_G;
out vec4 world;

void main() {
  world = W_to_G * vec4(a_position, 0, 1);
  gl_Position = uProjection * world;
}
