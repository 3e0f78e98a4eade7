// Compares the attributes that a hero would add in a seat of the gem palace with those that the
// seat's present hero adds.
#pragma once

#include "app/state/warGems/warGemCtrl.h"

struct ComparedAttribute : HallAttribute {
  using HallAttribute::HallAttribute;
  FIELD(std::optional<int>, cmpResult)  // 1: more than the present hero, 0: equal, -1: less
};

// Both lists hold the same attributes in the order of their ids. Only the candidate's attributes
// have a `cmpResult`.
struct AttributeComparison {
  List<ComparedAttribute> candidate, current;
};
AttributeComparison compareAttributes(const List<HallAttribute>& candidate,
                                      const List<HallAttribute>& current);
