// Burns a picture away in the pattern of a noise.
#include "shaders/parts/pictureArea.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform sampler2D _Noise;
uniform vec4 _Noise_ST;      // how often the noise repeats, and where it begins
uniform float _RJ_value;     // 0: the whole picture is left, -1: nothing is left
uniform vec4 _Main_color, _Day_color;
uniform float _BK_value;     // where the glowing edge begins
uniform float _BK_qiangdu;   // how strongly the edge glows
uniform vec4 _BK_color;
uniform float _power;

void main() {
  vec4 color = texture(uTexture, v_texCoord) * _Main_color * _Day_color;
  float noise = texture(_Noise, fract(inPicture(v_texCoord) * _Noise_ST.xy + _Noise_ST.zw)).r;
  float left = noise * 0.98 + 0.02 + _RJ_value;
  if (_RJ_value < 0.0 && left <= 0.0) discard;
  float edge = _RJ_value < 0.0 ? smoothstep(_BK_value, 1.0, 1.0 - left + _power * 0.1) : 0.0;
  color.rgb = mix(color.rgb, _BK_color.rgb * _BK_qiangdu * color.a * 2.0, edge);
  fragColor = color * v_fragmentColor;
}
