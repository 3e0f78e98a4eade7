// Lets a picture appear, beginning where a noise is darkest, with a coloured band along the edge.
#include "shaders/parts/pictureArea.glsl"

const float kBand = 0.015;

in vec2 v_texCoord;
uniform float _RJ_value, _BK_value;  // their sum is the noise up to which the picture shows
uniform float _BK_qiangdu;           // strength of the band
uniform vec4 _BK_color, _Main_color;
uniform sampler2D _Noise;
uniform vec4 _Noise_ST;  // how often the noise repeats, and where it begins
uniform float _isGray;

void main() {
  vec4 color = texture(uTexture, v_texCoord);
  if (_isGray > 0.0) color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
  float noise = texture(_Noise, inPicture(v_texCoord) * _Noise_ST.xy + _Noise_ST.zw).r;
  float threshold = _RJ_value + _BK_value;
  float isShown = step(noise, threshold);
  float isBand = step(abs(threshold - noise), kBand);
  fragColor = vec4(_Main_color.rgb * color.rgb * isShown + _BK_qiangdu * isBand * _BK_color.rgb,
                   color.a * isShown);
  if (color.a == 0.0) fragColor = color;
}
