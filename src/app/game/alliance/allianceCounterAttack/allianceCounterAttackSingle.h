// A row that shows a player who struck the alliance, and the gold for striking back.
// initData({strike, rank})
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/facade/players/playerAvatarBox.h"
#include "app/game/alliance/allianceCounterAttack/strikes.h"

class allianceCounterAttackSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& strikeAndRank) override;

 private:
  void showRank(int rank);
  void showHead();

  StrikeRecord strike_;
  Handle<playerAvatarBox> head_;
};
