#include "shaders/parts/flatMesh.glsl"
