// Draws lines where x, y or z is a whole number.
#include "shaders/parts/color.glsl"
#include "shaders/parts/gridLines.glsl"

in vec3 v_position;
uniform vec4 color;
uniform float thickness;  // in pixels

void main() {
  float pixels = min(min(pixelsToLine(v_position.x), pixelsToLine(v_position.y)),
                     pixelsToLine(v_position.z));
  fragColor = shown(color) * lineStrength(pixels, thickness);
}
