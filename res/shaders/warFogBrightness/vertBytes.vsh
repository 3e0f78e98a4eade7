// Each vertex has two values of brightness, and the fog changes between them.
in vec4 a_position;
in vec2 a_texCoord;
out vec2 brightness;

void main() {
  brightness = a_texCoord;
  gl_Position = uTransform * a_position;
}
