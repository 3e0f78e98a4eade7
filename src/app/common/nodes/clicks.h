// What a player taps: the click sounds first, then something happens.
#pragma once

#include "engine/scene/node.h"
#include "engine/scene/touch.h"

// A button, or anything that acts as one.
void bindClick(Node& button, Fn<void()> act);
// A cell of a list. The list still scrolls under the finger, and a cell hears nothing where it has
// been scrolled out of the list's view.
struct CellTap {
  double slack = TOUCH_MOVED_ERROR_VALUE;  // a finger that moved further doesn't tap
  Node* darkened = nullptr;                // while the finger rests on the cell
  bool alwaysSounds = false;               // also when the lifted finger chose nothing
};
void bindCellTap(Node& area, Fn<void()> act, const CellTap& how = {});
