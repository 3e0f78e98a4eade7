// Twenty archers that look for an enemy group, march towards it and fight.
#pragma once

#include <string>
#include <vector>

#include "app/game/wars/autoFight/autoBaseArmy.h"

class autoBaseMap;

class autoBaseGroup : public Node {
 public:
  const char* kind() const override { return "autoBaseGroup"; }

  void updateGroup() { initSolider(); }
  void setMapPoint(autoBaseMap& map);  // also shows the group's number

  Point getCurPos() const { return position(); }
  Rect getGroupRect() const;  // the area that its living soldiers cover on the map
  GroupState getState() const { return state_; }
  void setState(GroupState state) { state_ = state; }
  GroupType getGroupType() const { return type_; }
  void setGroupType(GroupType type) { type_ = type; }
  bool isDead() const { return state_ == GroupState::GroupStateDeath; }
  autoBaseGroup* nearestGroup() const { return nearest_.get(); }

  void lookingForEnemy();
  // Sets out to meet `group` halfway.
  void runToEnemyByEnemy(autoBaseGroup& group);
  // Turns to a group that it has run into, and fights it.
  void setNearestGroup(autoBaseGroup& group);
  void runToLocation(Point point);
  void beKilled();
  void showLog(const std::string& msg, const autoBaseGroup* target = nullptr) const;

 private:
  void initSolider();
  bool findNearestEnemy();
  void runToEnemy(bool isHalf = false);
  void attackEnemy();
  void updateToward(Point point);
  void watchEnemy();
  void cleanAllTimer();

  std::vector<Ref<autoBaseArmy>> tableArmy_;
  GroupState state_ = GroupState::GroupStateNone;
  GroupType type_ = GroupType::None;
  Weak<autoBaseGroup> nearest_;
  autoBaseMap* map_ = nullptr;
  TimerId watch_ = 0, search_ = 0;
};
