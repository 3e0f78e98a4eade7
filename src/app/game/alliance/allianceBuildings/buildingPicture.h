// Shows the picture that the building has on the map, fitted into the box.
#pragma once

#include <string>

#include "engine/pictures/sprite.h"

void showBuildingPicture(Sprite& sprite, const std::string& frame, Size box);
