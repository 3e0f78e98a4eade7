// Goods that a fight has won or cost, with their amount in green or red; or that somebody else has
// got, in plain letters.
#pragma once

#include "engine/base/value.h"
#include "engine/scene/node.h"

Ref<Node> makeSpoilCell(const Value& goods, bool isOthers = false);  // {id, num}; below 0: lost
