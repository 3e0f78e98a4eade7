#include "shaders/parts/color.glsl"
#include "shaders/parts/hsl.glsl"

in vec2 v_texCoord;

vec4 halfSaturated() {
  vec4 color = texel(uTexture, v_texCoord);
  return vec4(fromHsl(toHsl(color.rgb) * vec3(1, 0.5, 1)), color.a);
}
