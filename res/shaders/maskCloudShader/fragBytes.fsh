// Clouds. A mask that is laid over the world makes them thinner.
#include "shaders/parts/color.glsl"

in vec4 world;
uniform sampler2D u_texMask, u_texCloud;
uniform mat4 T_to_W;      // from the world to the picture of the clouds
uniform vec4 u_mask_Wha;  // the mask's width and height, and the red at which clouds stay whole
uniform vec4 u_color;

void main() {
  float mask = texture(u_texMask, world.xy / u_mask_Wha.xy).r;
  vec2 place = (T_to_W * world).xy;
  vec4 cloud = texture(u_texCloud, vec2(place.x, 1.0 - place.y));
  fragColor = cloud * ((1.0 - mask) / (1.0 - u_mask_Wha.z)) * shown(u_color);
}
