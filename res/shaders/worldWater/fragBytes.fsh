// The light on moving water, to be added to the picture below. Two patterns of ripples cross each
// other, and a third, broad pattern bends them.
in vec4 v_color;
in vec2 v_texCoord, v_ground;
uniform sampler2D _texture11, _texture12;  // ripples
uniform sampler2D _textureall;             // the broad pattern
uniform sampler2D _zhezhao;                // where the water glitters
uniform sampler2D _waterMask;              // where the sheet of tiles shows water
// For each pattern: how often it repeats, and where it begins.
uniform vec4 _texture11_ST, _texture12_ST, _textureall_ST, _zhezhao_ST;
uniform float _niuqu_qd, _niuqu1_qd, _niuqu2_qd, _niuqu3_qd;  // how far each pattern is bent
uniform float _swater_ld;                                     // brightness
uniform float _u, _v, _u2, _v2, _u3, _v3;                     // directions of the patterns
uniform vec4 _water_color, _swater2_color, _swater3_color;

float pattern(sampler2D picture, vec4 repeats, vec2 way, float bend) {
  return texture(picture, v_ground * repeats.xy + repeats.zw + way * uTime + bend).r;
}

void main() {
  float water = texture(_waterMask, v_texCoord).r;
  float broad = pattern(_textureall, _textureall_ST, vec2(_u3, _v3), 0.0);
  float bend = broad - 0.5;
  float first = pattern(_texture11, _texture11_ST, vec2(_u, _v) * 4.0, bend * _niuqu1_qd);
  float second = pattern(_texture12, _texture12_ST, vec2(_u2, _v2) * 4.0, bend * _niuqu2_qd);
  float cover = pattern(_zhezhao, _zhezhao_ST, vec2(_niuqu_qd), bend * _niuqu3_qd);
  float glitter = first * second * (0.25 + cover) * _swater_ld * 0.28;
  vec3 light = glitter * _water_color.rgb + first * 0.1 * _water_color.rgb +
               broad * _swater3_color.rgb * 0.5 + _swater2_color.rgb * 0.5;
  fragColor = vec4(light * water * v_color.rgb, 0.0);
}
