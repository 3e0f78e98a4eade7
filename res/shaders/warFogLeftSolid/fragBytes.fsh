// The brightness grows by `step_` from the cell's right edge to its left edge. `step` without the
// underscore is a function of the language.
in vec2 place;
uniform float init, step_;

void main() { fragColor = vec4(vec3(init + (1.0 - fract(place.x)) * step_), 1); }
