// A picture that waves like a flag whose left side is fixed.
in vec4 a_position;
in vec2 a_texCoord;
uniform float w, phi;      // the wave's frequency and phase along the picture
uniform float Amin, Amax;  // how far the picture swings at its left and at its right side
uniform float width;
uniform float speed;  // the wave's speed, in the same unit as `width`
out vec2 v_texCoord;

void main() {
  vec4 position = a_position;
  float swing = mix(Amin, Amax, clamp(position.x / width, 0.0, 1.0));
  position.y += swing * sin(w * (position.x - speed * uTime) + phi);
  v_texCoord = a_texCoord;
  gl_Position = uTransform * position;
}
