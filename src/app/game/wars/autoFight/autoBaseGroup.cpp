/*
 * Drives a block of archers through a cycle: pick the nearest enemy group, walk to a meeting
 * point, fight, and pick again once that enemy is dead. The state tells the map whether a group
 * waits, walks, fights or is dead, and a weak link holds the current target. One timer watches the
 * target, another repeats a search. A new walk or a contact first stops the running actions,
 * because a walk that finishes switches the group to fighting.
 */
#include "app/game/wars/autoFight/autoBaseGroup.h"

#include "app/common/language/mirroring.h"
#include "app/common/rules/planeGeometry.h"
#include "app/game/wars/autoFight/autoBaseMap.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/log.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

namespace {

constexpr int kSoldiers = 20, kInRow = 5;
constexpr double kTurnTime = 0.5, kWayTime = 5, kShortWayTime = 2;
constexpr const char* kWest = "90";  // the direction in the names of the soldiers' pictures

}  // namespace

void autoBaseGroup::initSolider() {
  constexpr int kType = worldMapDefine::soldierType_GongjianBing;
  const double w = worldMapDefine::armySize(kType);
  for (int i = 1; i <= kSoldiers; ++i) {
    Ref<autoBaseArmy> soldier = make<autoBaseArmy>(kType, kWest);
    // Fills four rows of five. `i % kInRow` is 0 for the fifth soldier, so soldier 1 stands at
    // (-w, -2w), soldier 5 at (-2w, -2w) and soldier 6 at (-w, -w).
    soldier->setPosition(-2 * w + i % kInRow * w, -2 * w + (i - 1) / kInRow * w);
    addChild(soldier);
    tableArmy_.push_back(soldier);
  }
}

void autoBaseGroup::setMapPoint(autoBaseMap& map) {
  map_ = &map;
  Ref<Text> number = make<Text>(std::to_string(tag()), 24, "Default/defaultBMFont.fnt");
  number->setAlign(Align(VornDFLabelR()));
  addChild(number, 1);
}

Rect autoBaseGroup::getGroupRect() const {
  Rect area{x(), y(), 0, 0};
  if (isDead() || !parent()) return area;
  bool isFirst = true;
  for (const Ref<autoBaseArmy>& soldier : tableArmy_) {
    if (soldier->getState() == SoldierState::SoldierStateDeath) continue;
    const Rect own = soldier->getArmyRect(*parent());
    // The first living soldier replaces the start value instead of being merged with it; otherwise
    // the group's own position would stretch the area.
    area = isFirst ? own : VornDRectMerge(area, own);
    isFirst = false;
  }
  return area;
}

// ---- looking for an enemy

void autoBaseGroup::lookingForEnemy() {
  showLog("looks for an enemy");
  state_ = GroupState::GroupStateWait;
  // A search timer that is running survives a failed search and tries again; it is cancelled only
  // after a find.
  if (!findNearestEnemy()) return;
  cancel(search_);
  search_ = 0;
  runToEnemy();
}

bool autoBaseGroup::findNearestEnemy() {
  autoBaseGroup* found = map_ ? map_->getNearestEnemyGroupByType(*this) : nullptr;
  if (!found) return false;
  nearest_ = Weak<autoBaseGroup>(found);
  showLog("has found", found);
  watchEnemy();
  return true;
}

void autoBaseGroup::runToEnemyByEnemy(autoBaseGroup& group) {
  cancel(search_);
  search_ = 0;
  nearest_ = Weak<autoBaseGroup>(&group);
  showLog("is called by", &group);
  watchEnemy();
  runToEnemy(true);
}

// Sets out to meet the nearest enemy halfway. If that enemy heads for another group, and `isHalf`
// is false, goes to that group instead.
void autoBaseGroup::runToEnemy(bool isHalf) {
  if (!nearest_) return;
  autoBaseGroup* next = nearest_->nearestGroup();
  const Point enemy = nearest_->getCurPos();
  const bool isMeeting = isHalf || !next || next == this;
  // Groups 1 at (1800, 730) and 6 at (1800, 1180) that target each other both walk to (1800, 955).
  // The point is fixed at the start, and the walk takes `kWayTime` whatever the distance.
  const Point way = isMeeting ? (getCurPos() + enemy) * 0.5 : next->getCurPos();
  showLog("sets out to", nearest_.get());
  stopActions();
  updateToward(enemy);
  state_ = GroupState::GroupStateRun;
  run(sequence({moveTo(kWayTime, way), [this] { attackEnemy(); }}));
}

void autoBaseGroup::updateToward(Point point) {
  run(rotateTo(kTurnTime, VornDGetAngleByPos(getCurPos(), point)));
}

void autoBaseGroup::attackEnemy() {
  state_ = GroupState::GroupStateHit;
  showLog("attacks", nearest_.get());
}

void autoBaseGroup::setNearestGroup(autoBaseGroup& group) {
  stopActions();
  cleanAllTimer();
  nearest_ = Weak<autoBaseGroup>(&group);
  updateToward(group.getCurPos());
  state_ = GroupState::GroupStateHit;
  watchEnemy();
}

void autoBaseGroup::runToLocation(Point point) {
  if (isDead()) return;
  stopActions();
  cleanAllTimer();
  state_ = GroupState::GroupStateRun;
  run(sequence({moveTo(kShortWayTime, point), [this] {
                  state_ = GroupState::GroupStateWait;
                  if (!search_) search_ = every(1, [this](double) { lookingForEnemy(); });
                }}));
}

// Once the enemy is dead, the group looks for another one.
void autoBaseGroup::watchEnemy() {
  cancel(watch_);
  watch_ = every(0, [this](double) {
    if (!nearest_ || !nearest_->isDead()) return;
    showLog("has outlived", nearest_.get());
    // Cleared before the new search, so that the map sees this group as having no enemy. The log
    // line above still needs the old target.
    nearest_ = nullptr;
    stopActions();
    lookingForEnemy();
  });
}

void autoBaseGroup::beKilled() {
  // The group stays in the map's table, only hidden. Its state is what the enemies' watch timers
  // notice, and without its own timers it can't start another search.
  cleanAllTimer();
  stopActions();
  state_ = GroupState::GroupStateDeath;
  setVisible(false);
}

void autoBaseGroup::cleanAllTimer() {
  cancel(watch_);
  cancel(search_);
  watch_ = search_ = 0;
}

void autoBaseGroup::showLog(const std::string& msg, const autoBaseGroup* target) const {
  logNote(std::to_string(tag()) + " " + msg + (target ? " " + std::to_string(target->tag()) : ""));
}
