// Calls a function again and again while a finger rests on a node: first after a delay, then faster
// and faster.
#pragma once

#include "engine/scene/node.h"

struct HoldRate {
  double delay = 0.5;       // seconds before the first call
  double interval = 0.3;    // seconds between the first two calls
  double fastest = 0.05;    // the interval never gets shorter than this
  double shortening = 0.8;  // each interval is this share of the one before
};

struct HoldHandlers {
  Fn<void()> held;    // called repeatedly
  Fn<void()> tapped;  // called instead of `held` for a short touch that isn't a drag
};

// Replaces the node's touch handler. A drag, or a finger that leaves the node, ends the repetition.
void onHold(Node& node, const HoldHandlers& handlers, const HoldRate& rate = {});
