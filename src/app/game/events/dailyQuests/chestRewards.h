// The lines that list a chest's rewards.
#pragma once

#include "engine/scene/node.h"

// A reward to show in a line: the item's picture, its name, and the count after an "x". Every other
// line has a stripe.
struct ChestRewardLine {
  Node& line;
  Table reward;           // {id, num}
  int place;              // from 1
  bool isAsItem = false;  // as an item's cell, which can show an explanation
  bool isCountAsItStands = false;
  bool isLarge = false;  // resources with their large picture
};
void showChestReward(const ChestRewardLine& line);
