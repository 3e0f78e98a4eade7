/*
 * Sets up ten numbered groups, pairs attackers with defenders and decides when they fight and die.
 * Attackers search first, and the search itself sends an idle defender to meet them. A contact
 * timer then turns overlapping groups into fighters, while the war timer takes lives. A group's
 * tag minus one is its index in the lives, so tags must run from 1 to `kGroups`.
 */
#include "app/game/wars/autoFight/autoBaseMap.h"

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/common/rules/planeGeometry.h"

namespace {

constexpr double kContactTime = 0.2, kLifeTime = 5;
constexpr int kGroupLayer = 5;

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

autoBaseMap::autoBaseMap() {
  if (Ref<VornDTMXTiledMap> ground =
          VornDTMXTiledMap::create("tileMaps/heroTrialMap/WorldMap1.tmx")) {
    setSize(ground->size());
    addChild(ground);
  }
  initGroup();
  every(kContactTime, [this](double) { checkGroupRect(); });
}

void autoBaseMap::initGroup() {
  Ref<Node> layer = make<Node>();
  addChild(layer, kGroupLayer);
  for (int i = 1; i <= kGroups; ++i) {
    Ref<autoBaseGroup> group = make<autoBaseGroup>();
    const int row = (i - 1) / 5;
    // Group 1 stands at (1800, 730) and group 6 at (1800, 1180). The tag has to be set before
    // `setMapPoint`, which draws it as the group's number.
    group->setPosition(1800 + (i - 1) % 5 * 200, 700 + 30 * i + row * 300);
    group->setGroupType(row == 0 ? GroupType::Attack : GroupType::Defense);
    group->setTag(i);
    group->updateGroup();
    group->setMapPoint(*this);
    layer->addChild(group);
    tableGroup_.push_back(group);
  }
  // A second loop, because a search only finds groups that are already in the table.
  for (const Ref<autoBaseGroup>& group : tableGroup_)
    if (group->getGroupType() == GroupType::Attack) group->lookingForEnemy();
}

autoBaseGroup* autoBaseMap::getNearestEnemyGroupByType(autoBaseGroup& group) {
  autoBaseGroup* nearest = nullptr;
  for (const Ref<autoBaseGroup>& other : tableGroup_) {
    if (other->getGroupType() == group.getGroupType() || other->isDead()) continue;
    if (getGroupLifeTime(other->tag()) <= 0) continue;
    if (!nearest || distance(other->getCurPos(), group.getCurPos()) <
                        distance(nearest->getCurPos(), group.getCurPos()))
      nearest = other.get();
  }
  if (nearest && !nearest->nearestGroup()) nearest->runToEnemyByEnemy(group);
  return nearest;
}

void autoBaseMap::checkGroupRect() {
  for (const Ref<autoBaseGroup>& group : tableGroup_) {
    if (group->isDead() || group->getState() == GroupState::GroupStateHit) continue;
    for (const Ref<autoBaseGroup>& other : tableGroup_) {
      if (other->getGroupType() == group->getGroupType() || other->isDead()) continue;
      if (!VornDRectIntersectsRect(group->getGroupRect(), other->getGroupRect())) continue;
      group->showLog("meets", other.get());
      other->showLog("meets", group.get());
      // A group that already fights keeps its target; only the newcomer turns to it.
      const bool wasFighting = other->getState() == GroupState::GroupStateHit;
      group->setNearestGroup(*other);
      if (!wasFighting) other->setNearestGroup(*group);
      break;
    }
  }
}

void autoBaseMap::starWar() {
  every(kLifeTime, [this](double) {
    for (const Ref<autoBaseGroup>& group : tableGroup_)
      if (!group->isDead()) delGroupLifeTime(group->tag());
    // Lives can fall below zero while a group walks, hence `<= 0`: it dies in the first round that
    // finds it fighting. Group 4, with three lives, can die after 15 seconds at the earliest.
    for (const Ref<autoBaseGroup>& group : tableGroup_)
      if (group->getState() == GroupState::GroupStateHit && getGroupLifeTime(group->tag()) <= 0)
        group->beKilled();
  });
}
