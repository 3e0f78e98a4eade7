// A line on which troops march. The opacity of its colour holds its speed, so that all lines can
// share one program and its values.
#include "shaders/parts/pictureArea.glsl"

const float kFastest = 5.0;  // in pictures per second

in vec4 a_position, a_color;
in vec2 a_texCoord;
out vec4 v_fragmentColor;
out vec2 v_texCoord;

void main() {
  float speed = a_color.a * kFastest;
  v_fragmentColor = vec4(a_color.rgb / max(a_color.a, 0.001), 1);
  v_texCoord = inPicture(a_texCoord) - vec2(fract(speed * uTime), 0);
  gl_Position = uProjection * a_position;
}
