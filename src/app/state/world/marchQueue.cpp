/*
 * Sorts marches into kinds by their queue type, answers questions about one march, and makes two
 * derived records: its entry in a garrison's list and the reduced copy that the watch tower shows.
 * The kinds overlap: a rally is also an attack, and an occupation is also stationed. Nothing is
 * cached; answers are worked out on each call from the march's fields, the clock and modules such
 * as the city and the realm.
 */
#include "app/state/world/marchQueue.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/watchTowerDef.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gMapMoveLineServerType;

namespace {

// The level from which the watch tower reveals a detail.
consteval int levelFor(int detail) {
  // The search runs while compiling, so a detail without a row in `gWatchTowerSetting` stops the
  // build instead of failing in the game.
  return std::ranges::find(gWatchTowerSetting, detail, &WatchTowerSetting::auth)->lv;
}

bool isAmong(int type, std::initializer_list<int> types) {
  return std::ranges::find(types, type) != types.end();
}

}  // namespace

bool marchKind::isRally(int queueType) {
  return isAmong(queueType, {moveLineTypeMass, moveLineTypeOccupyMass, moveLineTypeMassBoss,
                             moveLineTypeMassAllianceBuild, moveLineTypeMassGodBeast,
                             moveLineTypeMassTroyTreasure, moveLineTypeMassBullBoss,
                             moveLineTypeMassFamousCity, moveLineTypeCloudPeakOccupyMass,
                             moveLineTypeMassNeutralBuild, moveLineTypeMassCaptureBoss});
}

bool marchKind::isAttack(int queueType) {
  return isRally(queueType) ||
         isAmong(queueType,
                 {moveLineTypeAttackLord, moveLineTypeAttackCamp, moveLineTypeAttackResource,
                  moveLineTypeOccupy, moveLineTypeAttackTreasure, moveLineTypeAttackAllianceBuild,
                  moveLineTypeAttackTroyTreasure, moveLineTypeAttackFamousCity,
                  moveLineTypeCloudPeakOccupy, moveLineTypeAtkNeutralBuild});
}

bool marchKind::isStationed(int queueType) {
  // A type can belong both here and to `isAttack`, as moveLineTypeOccupy does, so the type alone
  // doesn't tell whether the army has arrived.
  return isAmong(queueType, {moveLineTypeArmyHelp, moveLineTypeToCamp, moveLineTypeMassSlave,
                             moveLineTypeGuardAllianceBuild, moveLineTypeSuperResource,
                             moveLineTypeRoseGarden}) ||
         isOccupation(queueType);
}

bool marchKind::isOccupation(int queueType) {
  return isAmong(queueType, {moveLineTypeOccupy, moveLineTypeOccupyMass,
                             moveLineTypeAttackFamousCity, moveLineTypeMassFamousCity,
                             moveLineTypeAtkNeutralBuild, moveLineTypeMassNeutralBuild,
                             moveLineTypeCloudPeakOccupy, moveLineTypeCloudPeakOccupyMass});
}

bool marchKind::isOnAllianceBuild(int queueType) {
  return isAmong(queueType, {moveLineTypeGuardAllianceBuild, moveLineTypeAttackAllianceBuild,
                             moveLineTypeMassAllianceBuild});
}

bool MarchQueue::isWorking() const {
  return status() == gMapMoveLineStatusType::moveLineStatusTypeWorking;
}
bool MarchQueue::isReturning() const { return queueType() == moveLineTypeReturn; }

double MarchQueue::getStatusRemainTime() const {
  // With an end at 1000, this gives 60 at time 940 and 0 at 1010. An end of 0, for a march that
  // stays until it is called back, gives 0 too.
  return std::max(0.0, statusEndTime() - serviceFunctions::systemTime());
}

bool MarchQueue::isFromAlliance(AllianceId aid) const {
  // Without the test for 0, two players who have no alliance would count as allies.
  return aid.num() > 0 && getFromAid().num() == aid.num();
}

bool MarchQueue::isHeadingFor(int x, int y, int farKingdom) const {
  return !isReturning() && this->farKingdom() == farKingdom && to()["x"] == x && to()["y"] == y;
}

// How many soldiers can be sent to help the target. The number isn't stored in the march, since the
// embassy may grow while the enemy is on the way.
double MarchQueue::maxHelpNum() const {
  const Table target = to();
  // A target without a castle level gets the fixed number of a building. The player's own city
  // goes by the embassy, and another player's city by its castle level.
  if (!target.has("castleLv")) return kingdomMapCtrl::kGuardsPerBuilding;
  return target["uid"] == ownUid() ? buildLogic::getEmbassyReinforcements().total
                                   : target["castleLv"].num() * kHelpPerCastleLv;
}

bool MarchQueue::isTargetCapture() const {
  return module<KingdomMapCell>().getWorkingCaptainQueue(*this).has_value();
}

// The filter hides only marches of players, never guards or invitations to an escort.
bool MarchQueue::isFilter() const {
  return from().has("castleLv") &&
         module<allianceWarSettingCtrl>().isSetAside(
             marchKind::isRally(queueType()), from()["castleLv"].num(), from()["totalFc"].num());
}

Table MarchQueue::getMemberRecord() const {
  Table sender = from();
  auto member = module<realmWorld>().lord(uid());
  // The uid, the name and the start time each appear under several keys, which have to stay equal.
  // The rank is 0 if the realm doesn't know the sender.
  return {{"queueId", id()},
          {"uid", uid()},
          {"playerID", uid()},
          {"name", sender["name"]},
          {"playerName", sender["name"]},
          {"headid", sender["headid"]},
          {"avatar", sender["avatar"]},
          {"rank", member ? member->minfo().rank() : 0},
          {"army", sender["army"].table()},
          {"armyNum", totalNum()},
          {"specialCowboy", sender["specialCowboy"].table()},
          {"heros", sender["heros"].table()},
          {"pets", sender["pets"].table()},
          {"createTime", statusStartTime()},
          {"guardBeginTime", statusStartTime()},
          {"startTime", statusStartTime()},
          {"buildSpeed", data()["buildSpeed"]}};
}

// ---- the march as the watch tower reveals it

std::optional<double> MarchQueue::Shown::getStatusRemainTime() const {
  // Not virtual: through a `MarchQueue` reference, as in `queueTimeUtil::getRemainTime`, the plain
  // version runs and can't report a hidden time as missing.
  if (!table.has("statusEndTime")) return {};
  return MarchQueue::getStatusRemainTime();
}

MarchQueue::Shown MarchQueue::getFilterDataByWatchTower() const {
  // March and sender are both copied, so that emptying fields doesn't touch the real march. `from`
  // is edited after it was put into `shown`, which works because tables share their contents.
  Shown shown = table.copy();
  Table from = this->from().copy();
  shown.from(from);
  // Marches of the player's alliance are shown in full.
  if (isFromAlliance(module<realmWorld>().own().minfo().aid())) return shown;

  int level = playerCity().getBuildMaxLv(BUILDID::WATCH_TOWER);
  auto hide = [&](int neededLevel, std::initializer_list<Key> fields) {
    // A tower of exactly the needed level already reveals the fields.
    if (level >= neededLevel) return;
    for (const Key& field : fields) from.set(field, {});
  };
  hide(WATCH_TOWER_VIEW_ARRIVEPOS_LV, {"x", "y"});
  // The end time belongs to the march itself, while `hide` empties fields of the sender.
  if (level < WATCH_TOWER_VIEW_ARRIVETIME_LV) shown.table.set("statusEndTime", {});
  hide(WATCH_TOWER_VIEW_ARMYTOTALCOUNT, {"totalCount"});
  hide(WATCH_TOWER_VIEW_ARMYCLASS, {"army", "heros", "pets", "specialCowboy"});
  hide(WATCH_TOWER_VIEW_LORD_LV, {"level", "lv", "castleLv"});
  hide(WATCH_TOWER_VIEW_SCIENCE, {"technology"});
  hide(WATCH_TOWER_VIEW_TALENT, {"ability"});
  if (level < levelFor(gWatchTowerAuthType::detailArmy) && from.has("army")) {
    // The kinds of troops stay visible but their numbers don't: {id 7, num 500} becomes {id 7, num
    // -1}. A new list is built, so the entries of the real army keep their numbers.
    Table army;
    for (const Value& troop : from["army"].table().values())
      army.push(Table{{"id", troop["id"]}, {"num", -1}});
    from.set("army", army);
  }
  return shown;
}
