// How a player gets a hero.
#pragma once

#include <string>

#include "app/constdef/ids.h"

std::string heroWay(HeroId heroId);  // the castle level that unlocks the hero
// The castle level that allows the player's heroes `star` stars; empty if the castle can't grow
// further.
std::string starWay(int star);
