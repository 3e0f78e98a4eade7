// Shows only a circle in the middle of a picture.
#include "shaders/parts/pictureArea.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform float circle_radius;  // as a share of the picture's side

void main() {
  float distance = length(inPicture(v_texCoord) - 0.5);
  float soft = max(fwidth(distance), 1e-4);
  float inside = 1.0 - smoothstep(circle_radius - soft, circle_radius, distance);
  fragColor = texture(uTexture, v_texCoord) * v_fragmentColor * inside;
}
