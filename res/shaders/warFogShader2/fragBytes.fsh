// Fog that is dense only at the cell's right edge.
in vec2 place;

void main() { fragColor = vec4(vec3(1.0 - pow(1.0 - fract(place.x), 0.2)), 1); }
