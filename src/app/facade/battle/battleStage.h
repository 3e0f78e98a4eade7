// The screen that a battle is played on, as the battle's flow sees it. Each flow of the screen
// shows one thing and ends when that is over.
#pragma once

#include "app/common/panels/basePanel.h"

class battleStage {
 public:
  virtual ~battleStage() = default;
  virtual basePanel& panel() = 0;
  virtual Node& getBattleNodeParent() = 0;
  virtual Value getBattleMailData() const = 0;
  // Shows both lords as the battle stands: {lordInfo, camp, warType, curAttackHp, curDefenceHp}.
  virtual void refreshView(const Value& state, bool isForce = false) = 0;

  virtual Tab tabMoveBattleScene() = 0;
  virtual Tab tabPrepare() = 0;
  virtual Tab tabShowHeadIcon() = 0;
  virtual Tab tabShowBattleBuff() = 0;
  virtual Tab tabShowRandomBattleEnEff() = 0;
  // Flies something from a place towards another, both on the battlefield.
  virtual Tab tabMoveNodeToPos(Point srcPos, Point destPos, const Ref<Node>& node) = 0;
  virtual void resetScene() = 0;

  bool noShowResult = false;
  // The battle is over, and the player has seen its result.
  Fn<void()> onBattleEnd;
};
