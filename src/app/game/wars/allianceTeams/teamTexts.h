// Texts that describe teams to players.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

namespace teamTexts {

std::string army(int armyType);        // name of the best soldiers of that type
std::vector<std::string> allArmies();  // the names for the types 1 to 8
// The attribute of an army that a team raises: 1 attack, 2 defence, 3 life.
std::string attribute(int armyType, int index);
// What a team adds, as "+12.50%".
std::string addition(const Value& perMille);
// A change of what a team adds, as "(+0.50%↑)".
std::string change(double perMille);

}  // namespace teamTexts
