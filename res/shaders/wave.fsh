#include "shaders/parts/color.glsl"

in vec2 v_texCoord;
uniform vec4 u_color;  // the node's colour

void main() { fragColor = texture(uTexture, v_texCoord) * shown(u_color); }
