// A soldier of a group. He marches on the spot, and looks about as often as he is made to.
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
  double rotation_ = -90;  // degrees clockwise from the way up
  Ref<Sprite> sprite_;
};
