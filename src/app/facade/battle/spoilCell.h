// Goods that a fight has won or cost, with their amount in green or red.
#pragma once

#include "engine/base/value.h"
#include "engine/scene/node.h"

Ref<Node> makeSpoilCell(const Value& goods);  // {id, num}; below 0 they are lost
