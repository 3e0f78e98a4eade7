// Handlers for taps: the click sound plays first, then the action runs.
#pragma once

#include "engine/scene/node.h"
#include "engine/scene/touch.h"

void bindClick(Node& button, Fn<void()> act);
// How a cell of a list handles taps. Dragging the cell still scrolls the list, and taps outside the
// list's view are ignored.
struct CellTap {
  double slack = TOUCH_MOVED_ERROR_VALUE;  // how far the finger may move during a tap
  Node* darkened = nullptr;                // the node to darken while the cell is touched
  bool alwaysSounds = false;               // plays the sound even if the touch wasn't a tap
};
void bindCellTap(Node& area, Fn<void()> act, const CellTap& how = {});

// ---- click handlers without a sound; each replaces the node's touch handler. New screens use
// `bindClick` and `bindCellTap`.

using ButtonCall = Fn<void(Node& btn)>;
// Any touch that ends on the node is a click, however far the finger has moved.
void VornDAddClickHandler(Node& btn, ButtonCall callback, ButtonCall beginCallback = {},
                          ButtonCall cancelCallback = {});
// Any touch that ends on the node is a click, except a drag on a node that lets touches through to
// a scroll view behind it.
void VorndAddClickHandleSwallow(Node& btn, ButtonCall callback, Fn<void()> callbackBegan = {});
// Calls `clickCallback` for taps, not for drags.
void VornDAddNoMoveClick(Node& target, Fn<void()> clickCallback);

// ---- called by touch handlers with every touch

// Calls `fun` if this touch has just ended on the node.
void VornDAddBtnClickCallback(const Fn<void()>& fun, const Touch& touch);

struct PressRules {
  bool toCapture = false;         // claims the touch, so that other owners ignore it
  bool alllowMovedPress = false;  // a drag that ends on the node counts as well
};
// For overlapping boxes that let touches through: calls `pressFun` when the touch wasn't dragged
// and no owner other than `self` has claimed it.
void VornDSupressMovePress(const Object& self, const Fn<void()>& pressFun, const Touch& touch,
                           const PressRules& rules = {});
