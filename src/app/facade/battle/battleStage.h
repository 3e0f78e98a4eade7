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
  // Updates what is shown of both lords: {lordInfo, camp, warType, curAttackHp, curDefenceHp}.
  virtual void refreshView(const Value& state, bool isForce = false) = 0;

  virtual Tab tabMoveBattleScene() = 0;
  virtual Tab tabPrepare() = 0;
  virtual Tab tabShowHeadIcon() = 0;
  virtual Tab tabShowBattleBuff() = 0;
  virtual Tab tabShowRandomBattleEnEff() = 0;
  // Moves a node from one point of the battlefield towards another.
  virtual Tab tabMoveNodeToPos(Point srcPos, Point destPos, const Ref<Node>& node) = 0;
  virtual void resetScene() = 0;

  bool noShowResult = false;
  // Called when the battle is over and the player has seen its result.
  Fn<void()> onBattleEnd;
};
