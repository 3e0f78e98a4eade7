// A light from one direction and a light from everywhere. With USE_SPECULAR_LIGHT, the body also
// shines where a second picture allows that.
#include "shaders/parts/color.glsl"

in vec2 TextureCoordOut;
in vec3 v_normal, v_position;
uniform vec4 u_color;  // the node's colour
uniform vec3 u_AmbientLightColor, u_DirLightColor;
uniform vec3 u_DirLightDirection;  // the direction in which the light falls

#ifdef USE_SPECULAR_LIGHT
const float kShininess = 24.0;
uniform vec3 u_eyePos;
uniform sampler2D u_specularTex;

vec3 shine(vec3 normal, vec3 toLight) {
  vec3 between = normalize(toLight + normalize(u_eyePos - v_position));
  return u_DirLightColor * pow(max(dot(normal, between), 0.0), kShininess) *
         texture(u_specularTex, TextureCoordOut).rgb;
}
#else
vec3 shine(vec3 normal, vec3 toLight) { return vec3(0); }
#endif

void main() {
  vec4 color = texel(uTexture, TextureCoordOut);
  vec3 normal = normalize(v_normal), toLight = normalize(-u_DirLightDirection);
  vec3 light = u_AmbientLightColor + u_DirLightColor * max(dot(normal, toLight), 0.0);
  fragColor = shown(vec4(color.rgb * light + shine(normal, toLight), color.a) * u_color);
}
