// How teams are told to players.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

namespace teamTexts {

std::string army(int armyType);        // the name of its best soldiers
std::vector<std::string> allArmies();  // of the types 1 to 8
// The attribute of an army that a team raises: 1 attack, 2 defence, 3 life.
std::string attribute(int armyType, int index);
// What a team adds, kept per mille: "+12.50%".
std::string addition(const Value& perMille);
// Such a change from `before`: "(+0.50%↑)".
std::string change(double perMille);

}  // namespace teamTexts
