// The lines in which a chest's rewards are told.
#pragma once

#include "engine/scene/node.h"

// Fills a copy of such a line: the thing's picture, its name and "x" with the count. Every other
// line has a stripe.
struct ChestRewardLine {
  Node& line;
  Table reward;           // {id, num}
  int place;              // from 1
  bool isAsItem = false;  // in a cell that explains itself
  bool isCountAsItStands = false;
};
void showChestReward(const ChestRewardLine& line);
