// A card that turns about its upright axis, seen from near.
const float kDistance = 3.0;  // of the eye, in widths of the card

in vec2 a_position, a_texCoord;
uniform vec2 card_size;
uniform float turn;
out vec2 v_texCoord;

void main() {
  vec2 middle = card_size / 2.0, p = a_position - middle;
  float towardsEye = p.x * sin(turn);
  // The fourth part makes what is further away smaller, and the picture with it.
  float away = 1.0 - towardsEye / (kDistance * card_size.x);
  v_texCoord = a_texCoord;
  gl_Position = uTransform * vec4(vec2(p.x * cos(turn), p.y) + middle * away, 0, away);
}
