// A light that runs across a picture again and again. Between two runs, the light waits beyond the
// picture's end, because it is at the right of its own picture.
const float kBegin = 0.2;  // the `u_time` at which the light begins to run

in vec2 v_texCoord;
uniform sampler2D _001, _002;  // the lit picture, and the picture of the light
uniform vec4 u_texRect;        // the light's way in the texture: its beginning and its length
uniform vec4 u_texDirection;   // along and across the way, also in a picture on its side
uniform float u_opacity, u_time;

void main() {
  vec2 place = (v_texCoord - u_texRect.xy) / u_texRect.zw;
  float along = dot(place, u_texDirection.xy), across = dot(place, u_texDirection.zw);
  vec4 light = texture(_002, vec2(fract(along - u_time + kBegin), across));
  fragColor = light * texture(_001, v_texCoord).a * u_opacity;
}
