// The area of the clouds: a diamond of the map's cells, or everything around it.
#include "shaders/parts/softStep.glsl"

const float kCellShape = 2.0;  // a cell is twice as wide as high
const float kEdge = 0.2;

in vec2 v_texCoord;
uniform vec4 u_color;
uniform vec2 u_pos, u_center, u_centerSize;
uniform float u_in;  // 0: the clouds are around the diamond

vec2 fromCenter() { return vec2(v_texCoord.x, 1.0 - v_texCoord.y) + u_pos - u_center; }

float within(float size, float x) {
  float reach = size / 2.0, soft = kEdge / 2.0;
  return softStep(-reach - soft, -reach + soft, x) * softStep(reach + soft, reach - soft, x);
}

float share() {
  vec2 q = fromCenter();
  float inside = within(u_centerSize.x, q.x - q.y * kCellShape) *
                 within(u_centerSize.y, q.x / kCellShape + q.y);
  return u_in == 0.0 ? 1.0 - inside : inside;
}
