// Grows by `step_` from the right edge of the cell to the left one. The language has a `step` of its
// own, which nothing else may be called.
in vec2 place;
uniform float init, step_;

void main() { fragColor = vec4(vec3(init + (1.0 - fract(place.x)) * step_), 1); }
