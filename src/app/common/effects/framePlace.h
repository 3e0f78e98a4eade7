// The position of a sprite frame in its texture, which it may share with others.
#pragma once

#include "engine/gpu/program.h"
#include "engine/pictures/sprite.h"

// Converts a point in the picture to one in the texture. Both are fractions of the width and
// height, counted from the lower left of the picture and from the upper left of the texture.
Point placeInTexture(const SpriteFrame& frame, double x, double y);
// Sets a program's input to the frame's left, top, width and height, as fractions of the texture.
void setPictureArea(ProgramState& state, const SpriteFrame& frame, Key input = "picture_area");
