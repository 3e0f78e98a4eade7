#include "shaders/duelShader/skinVertBytes.vsh"
