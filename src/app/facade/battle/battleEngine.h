// What the flows that play a battle have in common: their clock, the result, and what they show of
// heroes. The screen reaches them as the sub "battle" of its main flow.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/facade/battle/battlePlayController.h"
#include "app/facade/battle/battleStage.h"
#include "app/state/battles/battleScript.h"

class battleEngine : public Context {
 public:
  double getTimeScale() const;
  Ref<battlePlayController> playController() const {
    return getSub<battlePlayController>("battlePlayController");
  }
  bool isAtkWin() const { return script_.isAtkWin; }

  // Marks the groups that begin stronger: {type = "buff"} by group.
  virtual Tab tabShowStartBuff(const Table& buffs);
  // Leads a hero's head to its place beside his side's others.
  Tab tabShowHeroHeadAni(bool isAtk, int index, const Ref<Node>& item);
  virtual Tab tabPlayWinCheer();
  // Outputs "replay" when the player wants to see it again.
  Tab tabShowResult();

 protected:
  // Takes the screen from the call, and the battle that it watches. False, and the flow ends, when
  // there is nothing to play.
  bool begin(const Args& args);
  // Whether the screen still stands.
  bool hasStage() const { return bool(panel_); }
  battleStage& stage() const { return *stage_; }
  // Puts a node on the clock of this battle.
  void drive(Node& node) const;

  BattleScript script_;

 private:
  battleStage* stage_ = nullptr;
  Weak<basePanel> panel_;
};
