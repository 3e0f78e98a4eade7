/*
 * Looks up fixed battle data in two configuration tables, one for buildings and one for rewards;
 * `rewardFor` then picks from a personal reward list the entry whose range holds the given points.
 */
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable buildings("allianceWarBuilding");
const ConfigTable rewards("allianceWarReward");

Table listOf(const char* kind, SiteId id) {
  return rewards.rows()[kind].table().byId(id).table().copy();
}

}  // namespace

allianceWarltCtrl::FieldBuilding allianceWarltCtrl::getAllianceWarBuildingById(SiteId id) {
  return buildings.row(id);
}

// The arguments come as kind, then season, but the table is nested the other way round, season
// first.
Table allianceWarltCtrl::getAlliancewarPersonalReward(int kind, int season) {
  return rewards.rows()["personal"].table().byId(season).table().byId(kind).table().copy();
}

Table allianceWarltCtrl::getHegemonyPointRewards() {
  return rewards.rows()["hegemony"].table().copy();
}

Table allianceWarltCtrl::getAlliancewarAllianceReward(int type) { return listOf("alliance", type); }

int allianceWarltCtrl::getAlliancewarAllianceRewardSendMax(int rank) {
  return rewards.rows()["sendMax"].table().byId(rank).integer();
}

Table allianceWarltCtrl::rewardFor(int kind, int season, double points) {
  // `point` is indexed from 1, and both ends of a range count. The first range that fits wins.
  for (const Value& band : getAlliancewarPersonalReward(kind, season).values())
    if (points >= band["point"][1].num() && points <= band["point"][2].num())
      return band["reward"].table().copy();
  return {};
}
