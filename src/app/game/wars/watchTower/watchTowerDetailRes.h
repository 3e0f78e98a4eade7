// The resources that a friend's transport brings, after tax. The origin is at the top.
#pragma once

#include "engine/scene/view.h"

class watchTowerDetailRes : public View {
 public:
  // `resourceList` is [{id, num}]; -1 is an amount that the tower doesn't reveal. `taxRate` is in
  // thousandths.
  void initData(const Table& resourceList, double taxRate);
  double returnHeigh() const { return node().at("imgBgLeft").height(); }
};
