// Shows a picture in gray. Each channel has its own weight.
in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform float uR, uG, uB;

void main() {
  vec4 color = texture(uTexture, v_texCoord) * v_fragmentColor;
  fragColor = vec4(vec3(dot(color.rgb, vec3(uR, uG, uB))), color.a);
}
