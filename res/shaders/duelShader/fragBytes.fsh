#include "shaders/duelShader/hsvConverters.glsl"
#include "shaders/parts/color.glsl"

in vec2 TextureCoordOut;
uniform vec3 alterHSV;
uniform vec4 u_color;  // the node's colour

void main() {
  vec4 color = texel(uTexture, TextureCoordOut);
  fragColor = shown(vec4(shifted(color.rgb, alterHSV), color.a) * u_color);
}
