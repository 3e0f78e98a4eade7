// What a finger that rests on a node repeats: first after a while, then faster and faster. However
// the touch ends, that is reported.
#pragma once

#include "engine/scene/node.h"

struct HoldRate {
  double delay = 0.5;       // seconds until it begins
  double interval = 0.3;    // until the second time
  double fastest = 0.05;    // it never becomes shorter than this
  double shortening = 0.8;  // each is this share of the one before
};

struct HoldHandlers {
  Fn<void()> held;                  // again and again
  Fn<void(bool wasHeld)> released;  // false: it was a tap, or left before the hold began
};

// Takes the place of the node's touch handler. A drag, or a finger that leaves the node, ends it.
void onHold(Node& node, const HoldHandlers& handlers, const HoldRate& rate = {});
