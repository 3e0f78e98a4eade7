// How the end of a fight looks and sounds.
#pragma once

#include "engine/base/value.h"
#include "engine/scene/node.h"
#include "engine/text/text.h"

// Goods that it has won or cost, with their amount in green or red; or that somebody else has got,
// in plain letters. {id, num}; below 0 they are lost.
Ref<Node> makeSpoilCell(const Value& goods, bool isOthers = false);

// What its picture and amount take; the cell itself is as wide as a column.
double spoilWidth(const Node& cell);

// "Victory" or "Defeat", on a ribbon.
void showFightOutcome(Node& ribbon, Text& words, bool isWon);
void playFightOutcome(bool isWon);
