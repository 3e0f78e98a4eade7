// Grows by `step` from the right edge of the cell to the left one.
in vec2 place;
uniform float init, step;

void main() { fragColor = vec4(vec3(init + (1.0 - fract(place.x)) * step), 1); }
