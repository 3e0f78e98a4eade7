// The resources that a friend's transport brings, after its tax. Hangs from its origin.
#pragma once

#include "engine/scene/view.h"

class watchTowerDetailRes : public View {
 public:
  // [{id, num}]; -1 is an amount that the tower doesn't tell. The tax in thousandths.
  void initData(const Table& resourceList, double taxRate);
  double returnHeigh() const { return node().at("imgBgLeft").height(); }
};
