// Rotates all colours about the gray axis.
in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform vec3 mat3_1, mat3_2, mat3_3;  // rows of the rotation

void main() {
  vec4 color = texture(uTexture, v_texCoord);
  vec3 turned = vec3(dot(color.rgb, mat3_1), dot(color.rgb, mat3_2), dot(color.rgb, mat3_3));
  fragColor = vec4(clamp(turned, 0.0, color.a), color.a) * v_fragmentColor;
}
