// Shows how much damage the player must deal back to an attacker, the gold for it, and the members
// whom the attacker struck.
#pragma once

#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/allianceCounterAttack/strikes.h"

class allianceCounterAttackRewardView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& strike) override;

 protected:
  // ---- differences of the second edition
  virtual std::string goldText(double gold) const;

 private:
  void showVictims();
  void follow(const Table& strikes);
  void attack();

  StrikeRecord strike_;
  std::vector<Handle<autoFitLabel>> victims_;
};
