// The finger that shows a player what to tap, or from where to where to drag.
#pragma once

#include <optional>

#include "engine/scene/node.h"

struct FingerLook {
  bool isHideEffect = false;      // without the ripples
  bool isStopAction = false;      // taps once
  double actionTimes = 0;         // goes after so many taps; 0 is never
  bool isHideFinger = false;      // the ripples alone
  bool stopFingerAction = false;  // stands still
  std::optional<double> fingerEffectScale = {};
};
// A finger that points: its tip is the node's place. The caller adds the node.
Ref<Node> VornDFingerAction(const FingerLook& look = {});

// Presses, drags to the end and lets go: again and again, or once, and is gone.
Ref<Node> VornDFingerMoveAction(bool loop, Point startPos, Point endPos);
