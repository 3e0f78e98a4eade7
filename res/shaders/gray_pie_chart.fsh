// Shows quarters of a picture in gray, numbered clockwise from the upper right one.
#include "shaders/parts/pictureArea.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform float uR, uG, uB;  // the weight of each channel
uniform float uPart1, uPart2, uPart3, uPart4;

void main() {
  vec4 color = texture(uTexture, v_texCoord);
  vec2 place = inPicture(v_texCoord);
  float isRight = step(0.5, place.x), isLow = step(0.5, place.y);
  float isGray = mix(mix(uPart4, uPart3, isLow), mix(uPart1, uPart2, isLow), isRight);
  vec3 gray = vec3(dot(color.rgb, vec3(uR, uG, uB)));
  fragColor = vec4(mix(color.rgb, gray, isGray), color.a) * v_fragmentColor;
}
