#include "shaders/parts/fogEdge.glsl"

in vec2 place;

void main() { fragColor = fogFrom(fract(place.y)); }
