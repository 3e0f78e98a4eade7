// The chest of a stage: whether its points are reached, and what is in it.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"

struct StageChest : Record {
  RECORD(StageChest)
  FIELD(double, goal)                    // points that the stage needs
  FIELD(std::optional<double>, curGoal)  // points reached so far
  FIELD(bool, alliance)                  // the chest is the alliance's, not the player's
  FIELD(int, index)                      // the stage's number, from 1
  FIELD(int, isReceived)                 // gPersonReceiveStatus or gAllianceReceiveStatus
  FIELD(Table, data)                     // {needscore, reward}
};

// The picture of a stage's chest. In the second edition the chest is closed until the stage is
// reached.
std::string chestPicture(int stage, bool isReached);

class kingdomBattleTargetBox : public baseView {
 public:
  void ctor(const Args& params) override;
  void initWithData(const StageChest& chest);
  void setIsShowEffect(bool isShown);

 private:
  void open();

  StageChest chest_;
  Child<Text> score_{this, "text_score"};
};
