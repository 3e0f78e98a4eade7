// Draws rays from the bright parts of a picture, away from a light.
#include "shaders/parts/pictureArea.glsl"

const float kReach = 0.6;  // how far towards the light samples are taken, as a share of the way
const float kFade = 0.95;  // the weight of a sample, compared with the one before
const float kBright = 0.55;
const float kBorder = 0.15;  // rays end within this share of the picture's side

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform int u_num_sample;
uniform float u_Weight;
uniform vec2 u_lightPos;  // in shares of the picture, from its upper left

void main() {
  vec2 place = inPicture(v_texCoord);
  vec2 border = min(place, 1.0 - place);
  vec2 way = (u_lightPos - place) * kReach / float(u_num_sample);
  float strength = u_Weight;
  vec4 rays = vec4(0);
  for (int i = 0; i < u_num_sample; ++i) {
    place += way;
    vec4 color = texture(uTexture, inTexture(place));
    float bright = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    rays += color * smoothstep(kBright, 1.0, bright) * strength;
    strength *= kFade;
  }
  vec4 own = texture(uTexture, v_texCoord);
  rays *= mix(smoothstep(0.0, kBorder, min(border.x, border.y)), 1.0, own.a);
  fragColor = min(own + rays, 1.0) * v_fragmentColor;
}
