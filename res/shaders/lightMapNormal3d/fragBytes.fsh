// Reads normals from a picture: red along the surface, green up along it, blue out of it.
#include "shaders/parts/color.glsl"
#include "shaders/parts/pointLight.glsl"

in vec2 TextureCoordOut;
in vec3 tangentLightPos, tangentViewPos, tangentFragPos;
uniform vec4 u_color;   // the node's colour
uniform float u_alpha;  // the lowest opacity that is drawn
uniform sampler2D normalMap, specularMap;

void main() {
  vec4 color = texel(uTexture, TextureCoordOut);
  if (color.a * u_color.a < u_alpha) discard;
  vec3 normal = normalize(texture(normalMap, TextureCoordOut).rgb * 2.0 - 1.0);
  vec3 light = lit(color.rgb, normal, normalize(tangentLightPos - tangentFragPos),
                   normalize(tangentViewPos - tangentFragPos),
                   texture(specularMap, TextureCoordOut).rgb);
  fragColor = vec4(light * u_color.rgb, 1);
}
