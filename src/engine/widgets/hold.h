// What a finger that rests on a node repeats: first after a while, then faster and faster.
#pragma once

#include "engine/scene/node.h"

struct HoldRate {
  double delay = 0.5;       // seconds until it begins
  double interval = 0.3;    // until the second time
  double fastest = 0.05;    // it never becomes shorter than this
  double shortening = 0.8;  // each is this share of the one before
};

struct HoldHandlers {
  Fn<void()> held;    // again and again
  Fn<void()> tapped;  // not by a finger that goes on to move the list
};

// Takes the place of the node's touch handler. A drag, or a finger that leaves the node, ends it.
void onHold(Node& node, const HoldHandlers& handlers, const HoldRate& rate = {});
