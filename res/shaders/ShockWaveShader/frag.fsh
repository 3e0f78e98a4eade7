// Two rings run outwards and bend the picture.
#include "shaders/parts/softStep.glsl"

const float kRing = 0.08;
const float kBend = 0.02;

in vec2 v_texCoord;
uniform float u_time;  // also the radius of the outer ring, as a share of the picture's height
uniform float u_wh;    // the picture's width as a share of its height
uniform float anchorY;

float ring(float distance, float width) {
  return softStep(-width, 0.0, distance) * softStep(2.0 * width, 0.0, distance);
}

void main() {
  vec2 way = vec2(v_texCoord.x * u_wh, v_texCoord.y) - vec2(u_wh / 2.0, anchorY);
  float radius = length(way);
  float strength = 0.5 - softStep(0.3, 0.5, u_time) / 4.0;
  float rings = ring(radius - u_time, kRing) + ring(radius - u_time / 2.0, kRing / 2.0);
  vec2 outwards = radius > 0.0 ? way / radius : vec2(0);
  fragColor = texture(uTexture, v_texCoord + rings * strength * kBend * outwards);
}
