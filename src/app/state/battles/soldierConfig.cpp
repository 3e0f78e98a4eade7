/*
 * Turns a group's key into a file name: "4-1" gives "battle_soldier_4_1.png".
 */
#include "app/state/battles/soldierConfig.h"

std::string soldierConfig::getSoldierIcon(const Value& key) {
  std::string name = key.text();
  for (char& c : name)
    if (c == '-') c = '_';
  return "battle_soldier_" + name + ".png";
}
