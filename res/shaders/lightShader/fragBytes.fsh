// A light that runs across a picture again and again. It waits outside: in the light's own picture
// it fills the last fifth.
const float kLight = 0.2;

in vec2 v_texCoord;
uniform sampler2D _001, _002;  // what is lit, and the light
uniform vec4 u_texRect;        // the way of the light in the texture: its begin, and how far
uniform vec4 u_texDirection;   // along and across; turned where the picture lies on its side
uniform float u_opacity;
uniform float u_time;  // a way takes 1, from 0.2 on, or from 0.6 on its side

void main() {
  vec2 place = (v_texCoord - u_texRect.xy) / u_texRect.zw;
  float along = dot(place, u_texDirection.xy), across = dot(place, u_texDirection.zw);
  float begin = u_texDirection.x > 0.0 ? 0.2 : 0.6 - kLight;
  vec4 light = texture(_002, vec2(fract(along - u_time + begin), across));
  fragColor = light * texture(_001, v_texCoord).a * u_opacity;
}
