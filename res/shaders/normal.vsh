in vec4 a_position, a_color;
in vec2 a_texCoord;
out vec4 v_fragmentColor;
out vec2 v_texCoord;

void main() {
  v_fragmentColor = a_color;
  v_texCoord = a_texCoord;
  gl_Position = uProjection * a_position;
}
