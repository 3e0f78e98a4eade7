#include "shaders/duelShader/hsvConverters.glsl"
#include "shaders/parts/color.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform vec3 alterHSV;

void main() {
  vec4 color = texel(uTexture, v_texCoord);
  fragColor = shown(vec4(shifted(color.rgb, alterHSV), color.a)) * v_fragmentColor;
}
