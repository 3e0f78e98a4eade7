in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform float intensity;

void main() {
  vec4 color = texture(uTexture, v_texCoord);
  fragColor = vec4(min(color.rgb * intensity, color.a), color.a) * v_fragmentColor;
}
