// The picture of a building, as it stands on the map, within a box.
#pragma once

#include <string>

#include "engine/pictures/sprite.h"

void showBuildingPicture(Sprite& sprite, const std::string& frame, Size box);
