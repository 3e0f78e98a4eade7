// What striking back at a player takes and earns, and whom he struck.
#pragma once

#include "app/common/widgets/touchBaseView.h"
#include "app/game/alliance/strikes.h"

class allianceCounterAttackRewardView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& strike) override;

 private:
  void showVictims();
  void follow(const Table& strikes);
  void attack();

  StrikeRecord strike_;
};
