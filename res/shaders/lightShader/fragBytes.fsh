// A light that runs across a picture again and again. Between two runs it waits behind the picture's
// end: in the light's own picture it stands at the right.
const float kBegin = 0.2;  // of `u_time`; one way later the light is back

in vec2 v_texCoord;
uniform sampler2D _001, _002;  // what is lit, and the light
uniform vec4 u_texRect;        // the way of the light in the texture: its begin, and how far
uniform vec4 u_texDirection;   // along and across; turned where the picture lies on its side
uniform float u_opacity, u_time;

void main() {
  vec2 place = (v_texCoord - u_texRect.xy) / u_texRect.zw;
  float along = dot(place, u_texDirection.xy), across = dot(place, u_texDirection.zw);
  vec4 light = texture(_002, vec2(fract(along - u_time + kBegin), across));
  fragColor = light * texture(_001, v_texCoord).a * u_opacity;
}
