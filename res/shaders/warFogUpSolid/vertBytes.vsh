#include "shaders/parts/fogCell.glsl"
