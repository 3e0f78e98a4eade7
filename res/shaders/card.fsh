// The picture on the front, and its shape in one colour on the back.
#include "shaders/parts/color.glsl"

const vec3 kBack = vec3(0.42, 0.27, 0.16);

in vec2 v_texCoord;
uniform vec4 u_color;  // of the node

void main() {
  vec4 color = texture(uTexture, v_texCoord);
  if (!gl_FrontFacing) color.rgb = kBack * color.a;
  fragColor = color * shown(u_color);
}
