#include "shaders/parts/pictureArea.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;

void main() { fragColor = texture(uTexture, repeated(v_texCoord)) * v_fragmentColor; }
