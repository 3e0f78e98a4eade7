#include "shaders/duelShader/normal3dVertBytes.vsh"
