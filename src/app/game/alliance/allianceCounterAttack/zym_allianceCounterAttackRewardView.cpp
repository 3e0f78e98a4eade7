// The second edition: the gold is counted like an item. All other differences are in the layout.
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
