#include "shaders/cloudShader/vert.vsh"
