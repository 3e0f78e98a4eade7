// Clouds within a rectangle of the map's cells.
#include "shaders/parts/softStep.glsl"

const float kEdge = 0.9;  // in cells; half as much lies outside the rectangle

in vec4 world;
uniform mat4 G_to_W, T_to_W;  // from the world to the cells, and to the picture of the clouds
uniform vec4 u_maskArea;      // left, lower, right and upper cell of the rectangle
uniform sampler2D u_texCloud;
uniform float u_cloudAlpha;

float within(float from, float to, float x) {
  return softStep(from - kEdge / 2.0, from + kEdge, x) * softStep(to + kEdge / 2.0, to - kEdge, x);
}

void main() {
  vec2 cell = (G_to_W * world).xy;
  float share = within(u_maskArea.x, u_maskArea.z, cell.x) *
                within(u_maskArea.y, u_maskArea.w, cell.y);
  fragColor = texture(u_texCloud, (T_to_W * world).xy) * share * u_cloudAlpha;
}
