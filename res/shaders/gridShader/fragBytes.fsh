#include "shaders/parts/color.glsl"
#include "shaders/parts/gridLines.glsl"

in vec2 place;
uniform vec4 color;
uniform float thickness;  // in pixels

void main() {
  float pixels = min(pixelsToLine(place.x), pixelsToLine(place.y));
  fragColor = shown(color) * lineStrength(pixels, thickness);
}
