#include "shaders/duelShader/fragBytes.fsh"
