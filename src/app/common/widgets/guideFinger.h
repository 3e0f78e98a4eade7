// The finger that shows a player what to tap, or how to drag something.
#pragma once

#include <optional>

#include "engine/scene/node.h"

struct FingerLook {
  bool isHideEffect = false;      // hides the ripples
  bool isStopAction = false;      // taps only once
  double actionTimes = 0;         // disappears after this many taps; 0 for never
  bool isHideFinger = false;      // shows only the ripples
  bool stopFingerAction = false;  // stands still
  std::optional<double> fingerEffectScale = {};
};
// A pointing finger, with its tip at the node's position. The caller adds the node.
Ref<Node> VornDFingerAction(const FingerLook& look = {});

// A finger that presses, drags to `endPos` and lets go. It repeats this forever, or removes itself
// after the first time.
Ref<Node> VornDFingerMoveAction(bool loop, Point startPos, Point endPos);
