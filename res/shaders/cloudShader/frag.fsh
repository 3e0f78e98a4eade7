// Clouds that drift over the map. One picture of them is repeated.
#include "shaders/cloudShader/area.glsl"

uniform vec2 u_size, u_imgSize;  // the size of everything that is drawn, and of the picture
uniform vec2 u_offset, u_originOffset;
uniform float u_time;
uniform vec2 u_v;  // speed, in pictures per unit of time

void main() {
  vec2 place = fromCenter() * u_size / u_imgSize + u_originOffset + u_offset - u_time * u_v;
  fragColor = texture(uTexture, fract(place)) * vec4(u_color.rgb, 1) * u_color.a * share();
}
