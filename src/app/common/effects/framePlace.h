// Where a frame stands in its texture, which it may share with others.
#pragma once

#include "engine/gpu/program.h"
#include "engine/pictures/sprite.h"

// A place in the picture, as shares of its width and height from the lower left, as one in the
// texture.
Point placeInTexture(const SpriteFrame& frame, double x, double y);
// Tells a program its left, top, width and height, as shares of the texture.
void setPictureArea(ProgramState& state, const SpriteFrame& frame, Key input = "picture_area");
