// Burns a picture away, beginning where a second picture is dark. Both may be the same picture.
#include "shaders/parts/pictureArea.glsl"

in vec4 v_fragmentColor;
in vec2 v_texCoord;
uniform sampler2D _DissolveSrc;
uniform vec4 dissolve_area;  // where the second picture lies in its texture
uniform float _Amount;       // how much of the picture is gone
uniform float _StartAmount;  // the width of the burning edge
uniform vec3 _DissColor;
uniform vec3 _ColorAnimate;  // 1: that channel of the colour fades along the edge
uniform float _Illuminate;

void main() {
  vec4 color = texture(uTexture, v_texCoord);
  vec2 source = dissolve_area.xy + inPicture(v_texCoord) * dissolve_area.zw;
  float left = texture(_DissolveSrc, source).r - _Amount;
  if (_Amount > 0.0 && left < 0.0) discard;
  if (_Amount > 0.0 && left < _StartAmount) {
    float inEdge = left / _StartAmount;
    vec3 burning = _DissColor * mix(vec3(1), vec3(1.0 - inEdge * 0.5), _ColorAnimate);
    burning *= 1.0 + _Illuminate;
    color.rgb = mix(min(burning, 1.0) * color.a, color.rgb, inEdge);
  }
  fragColor = color * v_fragmentColor;
}
