// A picture that waves like a flag: it is held on its left side.
in vec4 a_position;
in vec2 a_texCoord;
uniform float w, phi;      // of the wave along the picture
uniform float Amin, Amax;  // how far it swings on the left and on the right
uniform float width;
uniform float speed;  // of the wave, in the unit of the width
out vec2 v_texCoord;

void main() {
  vec4 position = a_position;
  float swing = mix(Amin, Amax, clamp(position.x / width, 0.0, 1.0));
  position.y += swing * sin(w * (position.x - speed * uTime) + phi);
  v_texCoord = a_texCoord;
  gl_Position = uTransform * position;
}
