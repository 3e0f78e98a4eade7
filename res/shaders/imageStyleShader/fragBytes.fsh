#include "shaders/imageStyleShader/halfSaturated.glsl"

void main() { fragColor = shown(halfSaturated()); }
