// In pictures, and in what a program draws, colours are multiplied by their opacity. `texel` undoes
// that for calculations with a colour, and `shown` does it again.
vec4 texel(sampler2D picture, vec2 place) {
  vec4 color = texture(picture, place);
  return color.a > 0.0 ? vec4(color.rgb / color.a, color.a) : color;
}

vec4 shown(vec4 color) { return color * vec4(color.aaa, 1); }
