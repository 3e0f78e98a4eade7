// A finger for the tour: taps and drags as a player makes them.
#pragma once

#include <vector>

#include "app/start/seclusion.h"
#include "engine/base/geometry.h"
#include "engine/scene/node.h"

Point middleOf(const Node& node);
// The nodes that take touches, among `node` and everything inside it, in drawing order.
std::vector<Node*> touchables(Node& node);

void tapAt(Seclusion& world, Point at);
void drag(Seclusion& world, Point from, Point way);
