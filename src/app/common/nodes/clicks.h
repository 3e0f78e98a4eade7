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

// ---- clicks for handlers that ask for more; each replaces the node's touch handler. New screens
// use the two above.

using ButtonCall = Fn<void(Node& btn)>;
// Any touch that ends on the node is a click, however far it went.
void VornDAddClickHandler(Node& btn, ButtonCall callback, ButtonCall beginCallback = {},
                          ButtonCall cancelCallback = {});
// The same, but a drag is no click where the node lets touches through to a scroll view behind it.
void VorndAddClickHandleSwallow(Node& btn, ButtonCall callback, Fn<void()> callbackBegan = {});
// A drag is never a click.
void VornDAddNoMoveClick(Node& target, Fn<void()> clickCallback);

// ---- for touch handlers, which hand on every touch

// Calls when the touch ends on the node.
void VornDAddBtnClickCallback(const Fn<void()>& fun, const Touch& touch);

struct PressRules {
  bool toCapture = false;         // claims the touch, so that no other owner presses on it
  bool alllowMovedPress = false;  // a drag that ends on the node presses too
};
// For boxes that lie over each other and let touches through: `self` presses when the touch wasn't
// dragged, and no other owner has claimed it.
void VornDSupressMovePress(const Object& self, const Fn<void()>& pressFun, const Touch& touch,
                           const PressRules& rules = {});
