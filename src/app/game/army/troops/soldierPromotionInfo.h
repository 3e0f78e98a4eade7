// One side of a promotion: a soldier or trap with its values.
#pragma once

#include "app/common/panels/baseView.h"

class soldierPromotionInfo : public baseView {
 public:
  struct Heights {
    double attributes = 0;
    // How much higher the part above the values is than in the layout; negative for traps.
    double subTop = 0;
  };
  Heights initData(int armyId);
  double getBaseAttrHeight() const { return baseAttrHeight_; }

 protected:
  void ctor(const Args& params) override;

 private:
  double baseAttrHeight_ = 0;
};
