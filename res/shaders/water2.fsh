// Ripples across and along the picture.
#include "shaders/parts/pictureArea.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform float timeFactorU, texFactorU, ampFactorU;  // speed, number and height of the ripples
uniform float timeFactorV, texFactorV, ampFactorV;

void main() {
  vec2 place = inPicture(v_texCoord);
  vec2 bend = vec2(sin(uTime * timeFactorU + place.y * texFactorU) * ampFactorU,
                   cos(uTime * timeFactorV + place.x * texFactorV) * ampFactorV);
  fragColor = texture(uTexture, inTexture(place + bend)) * v_fragmentColor;
}
