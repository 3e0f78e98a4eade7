// Moves a picture through its frame. What leaves on one side comes back on the other.
#include "shaders/parts/pictureArea.glsl"

in vec4 a_position, a_color;
in vec2 a_texCoord;
uniform vec2 offset;  // in pictures per second
out vec4 v_fragmentColor;
out vec2 v_texCoord;

void main() {
  v_fragmentColor = a_color;
  v_texCoord = inPicture(a_texCoord) - fract(offset * uTime);
  gl_Position = uProjection * a_position;
}
