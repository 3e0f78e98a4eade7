#include "shaders/uvMove.fsh"
