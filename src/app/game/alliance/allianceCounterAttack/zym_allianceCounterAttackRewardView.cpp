// The second edition writes the gold as a number of items: "x500". All other differences are in the
// layout.
#include "app/game/alliance/allianceCounterAttack/allianceCounterAttackRewardView.h"

namespace {

class zym_allianceCounterAttackRewardView : public allianceCounterAttackRewardView {
 protected:
  std::string goldText(double gold) const override {
    return "x" + allianceCounterAttackRewardView::goldText(gold);
  }
};
VIEW_OVERLAY(allianceCounterAttackRewardView);

}  // namespace
