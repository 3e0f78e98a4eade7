/*
 * Gives the bag its own colours and measures, makes `checkGuide` do nothing, and fits the
 * background to the device after the base class's `ctor`.
 */
#include "app/common/nodes/screenFit.h"
#include "app/game/items/bag/bagView.h"

class zym_bagView : public bagView {
 protected:
  Look look() const override { return {{40, 12, 4}, {167, 147, 126}, 795, 910}; }
  void checkGuide() override {}
  void ctor(const Args& params) override {
    bagView::ctor(params);
    VornDDeviceFitOffset(*ground_);
  }

 private:
  Child<Node> ground_{this, "Top_Node_bg"};
};

VIEW_OVERLAY(bagView);
