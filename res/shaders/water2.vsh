#include "shaders/normal.vsh"
