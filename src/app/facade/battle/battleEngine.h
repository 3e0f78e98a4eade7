// What the flows that play a battle share: the clock, the result and the heroes' portraits. These
// flows run in the sub-context "battle" of the screen's main flow.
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

  // Marks the groups that start with a buff. The keys of `buffs` name these groups.
  virtual Tab tabShowStartBuff(const Table& buffs);
  // Moves a hero's head to its place beside the other heads of the same side.
  Tab tabShowHeroHeadAni(bool isAtk, int index, const Ref<Node>& item);
  virtual Tab tabPlayWinCheer();
  // Shows the result. Outputs "replay" if the player wants to see the battle again.
  Tab tabShowResult();

 protected:
  // Takes the screen from the arguments and reads the battle to play. If there is none, ends the
  // flow and returns false.
  bool begin(const Args& args);
  bool hasStage() const { return bool(panel_); }
  battleStage& stage() const { return *stage_; }
  // Makes the node's timers and actions follow this battle's clock.
  void drive(Node& node) const;

  BattleScript script_;

 private:
  battleStage* stage_ = nullptr;
  Weak<basePanel> panel_;
};
