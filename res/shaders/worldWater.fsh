// Two nets of light that run over a slow swell; added to what lies below.
in vec2 v_place;
uniform sampler2D _texture11, _texture12;  // the nets
uniform sampler2D _textureall;             // the swell
uniform sampler2D _zhezhao;                // what bends them
uniform sampler2D _waterMask;              // where there is water
uniform vec4 _texture11_ST, _texture12_ST, _textureall_ST, _zhezhao_ST;  // scale, offset
uniform vec4 _water_color, _swater2_color, _swater3_color;
uniform float _niuqu_qd, _niuqu1_qd, _niuqu2_qd, _niuqu3_qd;  // how much is bent
uniform float _u, _v, _u2, _v2, _u3, _v3;                     // how fast they run
uniform float _swater_ld;                                     // how bright

vec2 running(vec4 st, vec2 speed) { return v_place * st.xy + st.zw + fract(speed * uTime); }

void main() {
  float bend = texture(_zhezhao, running(_zhezhao_ST, vec2(_u3, _v3))).r - 0.5;
  float first = texture(_texture11, running(_texture11_ST, vec2(_u, _v)) + bend * _niuqu1_qd).r;
  float second = texture(_texture12, running(_texture12_ST, vec2(_u2, _v2)) + bend * _niuqu3_qd).r;
  vec2 drift = vec2(_niuqu_qd) * uTime;
  float swell = texture(_textureall, running(_textureall_ST, drift) + bend * _niuqu2_qd).r;
  vec3 light = _water_color.rgb * (first * second * _swater_ld * 0.12 + first * 0.1);
  vec3 color = light + _swater2_color.rgb * swell + _swater3_color.rgb * (0.5 + swell);
  fragColor = vec4(color * texture(_waterMask, vec2(0.5)).a, 0.0);
}
