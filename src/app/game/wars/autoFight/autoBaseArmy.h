// A soldier of a group. It marches on the spot, and turns by a random angle with each
// `updateArmyAction`.
#pragma once

#include <string>

#include "app/game/wars/autoFight/autoFightDefine.h"
#include "engine/pictures/sprite.h"

class autoBaseArmy : public Node {
 public:
  autoBaseArmy(int soliderType, const std::string& imgNameAngle);
  const char* kind() const override { return "autoBaseArmy"; }

  Rect getArmyRect(const Node& space) const;
  SoldierState getState() const { return state_; }
  void updateArmyAction();

 private:
  void updateRotation();
  std::string getArmyActionName() const;

  int type_;
  SoldierState state_ = SoldierState::SoldierStateNone;
  double rotation_ = -90;  // degrees clockwise; 0 is upwards
  Ref<Sprite> sprite_;
};
