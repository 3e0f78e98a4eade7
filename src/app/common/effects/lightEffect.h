// Lights that run across pictures, and the glow of VIP marks.
#pragma once

#include <vector>

#include "engine/scene/node.h"

class MeshNode;

// How a value runs from `vBegin` to `vEnd` again and again, and rests between the runs.
struct UTime {
  double vBegin = 0, vEnd = 1;
  double delay1 = 0, delay2 = 0;  // seconds before the first run, and between runs
  double speed = 1;               // change of the value per second
};
// Changes an input of the node's own program as `time` describes, endlessly.
void VornSetUTime(Node* node, Key tName, const UTime& time);

// Lets a light run across a sprite or a button repeatedly. Returns null for other nodes.
MeshNode* VornDCreateLightEffect(Node& node, double speed = 1, double delay1 = 0, double delay2 = 1,
                                 double opacity = 1);

// Adds the glow that a name or mark has from VIP level 4 on, in place of its previous one.
void VornDGetVIPEffectByLv(Node& target, int vipLv);

// Sets additive blending for the plain sprites in the list.
void VornDSetNodeArrayAdditive(const std::vector<Node*>& nodeArray);
