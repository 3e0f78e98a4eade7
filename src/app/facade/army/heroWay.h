// How a player comes by a hero.
#pragma once

#include <string>

#include "app/constdef/ids.h"

std::string heroWay(HeroId heroId);  // the castle's level that brings him
// The next that brings the player's heroes so many stars; nothing when it can't grow further.
std::string starWay(int star);
