#include "shaders/parts/fogEdge.glsl"

in vec2 place;

void main() { fragColor = fogFrom(1.0 - fract(place.x)); }
