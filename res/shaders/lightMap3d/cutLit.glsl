// A lit body. It is cut out where its picture is too transparent, and opaque elsewhere.
#include "shaders/parts/color.glsl"
#include "shaders/parts/pointLight.glsl"

in vec2 TextureCoordOut;
in vec3 Normal, FragPos;
uniform vec4 u_color;   // the node's colour
uniform float u_alpha;  // the lowest opacity that is drawn
uniform vec3 lightPos, viewPos;

void drawLit(vec3 mask) {
  vec4 color = texel(uTexture, TextureCoordOut);
  if (color.a * u_color.a < u_alpha) discard;
  vec3 light = lit(color.rgb, normalize(Normal), normalize(lightPos - FragPos),
                   normalize(viewPos - FragPos), mask);
  fragColor = vec4(light * u_color.rgb, 1);
}
