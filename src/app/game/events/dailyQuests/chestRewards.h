// The lines that list a chest's rewards.
#pragma once

#include "engine/scene/node.h"

// Fills a line with the item's picture and name, and "x" with the count. Every other line has a
// stripe.
struct ChestRewardLine {
  Node& line;
  Table reward;           // {id, num}
  int place;              // from 1
  bool isAsItem = false;  // as an item's cell, which can show an explanation
  bool isCountAsItStands = false;
  bool isLarge = false;  // resources with their large picture
};
void showChestReward(const ChestRewardLine& line);
