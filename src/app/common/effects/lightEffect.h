// Lights that run across pictures, and the glow of VIP marks.
#pragma once

#include <vector>

#include "engine/scene/node.h"

class MeshNode;

// Where a time goes, and how long it waits at its end before the next run.
struct UTime {
  double vBegin = 0, vEnd = 1;
  double delay1 = 0, delay2 = 0;  // seconds before the first run, and between two
  double speed = 1;               // a second
};
// Runs an input of the node's own program for ever.
void VornSetUTime(Node* node, Key tName, const UTime& time);

// Lets a light run across a sprite or a button again and again. Null for other nodes.
MeshNode* VornDCreateLightEffect(Node& node, double speed = 1, double delay1 = 0, double delay2 = 1,
                                 double opacity = 1);

// The glow that a name or mark has from VIP level 4 on, in the place of the one it had.
void VornDGetVIPEffectByLv(Node& target, int vipLv);

// Plain sprites add their light to what lies below.
void VornDSetNodeArrayAdditive(const std::vector<Node*>& nodeArray);
