// Compares what a candidate for a seat would add with what the hero in it adds now.
#pragma once

#include "app/state/warGems/warGemCtrl.h"

struct ComparedAttribute : HallAttribute {
  using HallAttribute::HallAttribute;
  FIELD(std::optional<int>, cmpResult)  // 1 for more than now, 0 for the same, -1 for less
};

// Both lists hold the same attributes in the order of their ids. Only the candidate's have a
// `cmpResult`.
struct AttributeComparison {
  List<ComparedAttribute> candidate, current;
};
AttributeComparison compareAttributes(const List<HallAttribute>& candidate,
                                      const List<HallAttribute>& current);
