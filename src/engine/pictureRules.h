// Pictures drawn from their names, by the rules in res/art/.
#pragma once

#include <string_view>

#include "engine/sprite.h"

// The frame that the rules give for that name, or null.
Ref<SpriteFrame> pictureByRules(std::string_view name);
