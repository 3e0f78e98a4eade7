// A patch of fog. Each of its vertices holds the patch's middle.
in vec4 a_position;
in vec2 a_texCoord;
out vec2 place, middle;

void main() {
  place = a_position.xy;
  middle = a_texCoord;
  gl_Position = uTransform * a_position;
}
