// Takes the opacity of a picture from a second picture.
#include "shaders/imageStyleShader/halfSaturated.glsl"

uniform sampler2D mask_texture;

void main() {
  vec4 color = halfSaturated();
  color.a *= texture(mask_texture, v_texCoord).r;
  fragColor = shown(color);
}
