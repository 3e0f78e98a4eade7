// One colour around a white rectangle.
#include "shaders/parts/color.glsl"
#include "shaders/parts/softStep.glsl"

const float kEdge = 0.5;

in vec2 place;
uniform vec4 u_color;
uniform vec4 u_cutout;  // left, lower, right and upper side of the rectangle

float within(float from, float to, float x) {
  return softStep(from - kEdge, from, x) * softStep(to + kEdge, to, x);
}

void main() {
  float white = within(u_cutout.x, u_cutout.z, place.x) * within(u_cutout.y, u_cutout.w, place.y);
  fragColor = shown(mix(u_color, vec4(1), white));
}
