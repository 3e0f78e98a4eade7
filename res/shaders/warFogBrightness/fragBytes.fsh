#include "shaders/parts/color.glsl"

in vec2 brightness;
uniform vec4 u_brightColor, u_darkColor;
uniform float u_rate;  // 1: the first brightness, 0: the second

void main() {
  float bright = mix(brightness.y, brightness.x, u_rate);
  fragColor = shown(mix(u_darkColor, u_brightColor, bright));
}
