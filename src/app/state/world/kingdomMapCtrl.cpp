#include "app/state/world/kingdomMapCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/putOff.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/digging.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(kingdomMapCtrl);

using namespace gMapMoveLineServerType;

namespace {

constexpr double kSecondsPerTile = 4;
constexpr double kMinMoveTime = 20;
constexpr int kPageSize = 8;
constexpr double kHelpPerCastleLv = 4000;  // soldiers that a city takes in
constexpr double kGuardsPerBuilding = 500000;
constexpr double kHeroLoadPerStar = 0.02;

const ConfigTable bosses("worldBoss");

// Seconds of the way from the player's city.
double secondsTo(CityTile tile, int mapObjType, bool isRally, const Table& heroes) {
  const CityTile home = playerCity().getCurCityPos();
  const double tiles = std::hypot(tile.x - home.x, tile.y - home.y);
  double faster = bonusOf(PlayerBonus::March) +
                  module<heroCtrl>().getSkillBonus(heroes, gBuffEffect::MARCH_SPEED_BOOST);
  if (mapObjType == gMapObjTypeDef::mapObjTypeNpc) faster += bonusOf(PlayerBonus::MarchOnMonster);
  if (isRally) faster += bonusOf(PlayerBonus::RallyMarch);
  return std::max(kMinMoveTime, std::round(tiles * kSecondsPerTile / (1 + faster)));
}

double loadOf(const Table& army, double plus) {
  double load = 0;
  for (const Value& troop : army.values())
    load += troop["num"].num() * armyDesRead::getFreeWeightAndSp(troop["id"]);
  return wholeBelow(load * (1 + plus));
}

double soldiersOf(const List<MarchQueue>& marches) {
  double sum = 0;
  for (const MarchQueue& march : marches) sum += march.totalNum();
  return sum;
}

const FeatureEntry<ArmyOut> marching({[] {
  Table counts;
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList())
    for (const Value& troop : march.from()["army"].table().values())
      counts.setById(troop["id"], counts.byId(troop["id"]).num() + troop["num"].num());
  return counts;
}});

}  // namespace

kingdomMapCtrl::kingdomMapCtrl() : map_(realm("kingdomMap")) {
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) {
    for (const char* rewarded : {"bossAttacks", "bossKills"}) map_.set(rewarded, Table());
  });
}

template <class F>
bool kingdomMapCtrl::hasAny(F&& test) const {
  for (const Table::Entry& e : kingdomMapCell.localQueueMgr.marches)
    if (MarchQueue march = e.value; !march.isReturning() && test(march)) return true;
  return false;
}

template <class F>
bool kingdomMapCtrl::hasOwn(F&& test) const {
  long long own = module<realmWorld>().own().minfo().uid();
  return hasAny([&](const MarchQueue& march) { return march.uid() == own && test(march); });
}

// ---- the kingdom

int kingdomMapCtrl::getKingdomClass() const {
  return worldMapDefine::getKingdomMapClassByKingdomId(module<lordInfoCtrl>().getCurrentKid());
}

Table kingdomMapCtrl::getAllianceWarBuildings() const {
  return askModule("allianceWarCtrl", "getBuildings").table();
}

double kingdomMapCtrl::getPyramidWarStatusTime() const {
  return askModule("allianceWarCtrl", "getStatusTime").num();
}

Table kingdomMapCtrl::getCastleAppearance() const { return map_["castleAppearance"].table(); }
void kingdomMapCtrl::setCastleAppearance(const Value& id, double seconds) {
  map_.set("castleAppearance", Table{{"appearance", Table{{"id", id}}},
                                     {"statusEndTime", serviceFunctions::systemTime() + seconds}});
}

bool kingdomMapCtrl::canGetBossAttackRewards(const Value& objId) const {
  return map_["bossAttacks"].table().byId(objId).num() < bosses.value(objId, "maxAttackNum").num();
}
bool kingdomMapCtrl::canGetBossKillRewards(const Value& objId) const {
  return map_["bossKills"].table().byId(objId).num() < bosses.value(objId, "maxKillNum").num();
}

bool kingdomMapCtrl::countBossFight(const Value& objId, bool isWon) {
  const bool isRewarded = canGetBossAttackRewards(objId) && canGetBossKillRewards(objId);
  const auto count = [&](const char* fights) {
    Table counts = map_[fights].table();
    counts.setById(objId, counts.byId(objId).num() + 1);
    map_.set(fights, counts);
  };
  count("bossAttacks");
  if (isWon) count("bossKills");
  return isRewarded;
}

kingdomMapCtrl::Gathering kingdomMapCtrl::getSuperResCollInfo(const Value& iid, int x,
                                                              int y) const {
  Gathering all;
  for (const MarchQueue& march : garrison(x, y)) {
    if (march.queueType() != moveLineTypeSuperResource) continue;
    all.num += march.totalNum();
    all.speed += diggingSpeed(march, allianceBuild::resourceOf(march.to()["objId"]));
  }
  return all;
}

// ---- the player's marches

bool kingdomMapCtrl::hasQueue2MapObj(const Value& id) const {
  return hasOwn([&](const MarchQueue& march) { return march.getToId() == id; });
}

bool kingdomMapCtrl::hasAllianceBuildQueue2MapObj(const Value& id) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.getToId() == id && marchKind::isOnAllianceBuild(march.queueType());
  });
}

bool kingdomMapCtrl::hasArmyHelpQueue2Player(const Value& uid) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.queueType() == moveLineTypeArmyHelp && march.to()["uid"].num() == uid.num();
  });
}

bool kingdomMapCtrl::hasQueue2AllianceBuild(const Value& iid) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.queueType() == moveLineTypeSuperResource && march.to()["iid"].num() == iid.num();
  });
}

bool kingdomMapCtrl::hasQueue2RoseGarden(const Value& iid) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.queueType() == moveLineTypeRoseGarden && march.to()["iid"].num() == iid.num();
  });
}

bool kingdomMapCtrl::isHasMassQueue() const {
  return isHasMassQueue4Uid(module<realmWorld>().own().minfo().uid());
}

double kingdomMapCtrl::getArmyMoveTime(int mapObjType, int dispatchType, const Value& army,
                                       CityTile tile, const Table& heroes) const {
  return secondsTo(tile, mapObjType, dispatchType == worldMapDefine::worldMapTipButtonType_jijie,
                   heroes);
}

double kingdomMapCtrl::getArmyWeightPlus(const Table& heroes) const {
  double plus = bonusOf(PlayerBonus::Load);
  for (const Value& id : heroes.values())
    if (auto hero = module<heroCtrl>().getHero(id)) plus += hero->star() * kHeroLoadPerStar;
  return plus;
}

std::string_view kingdomMapCtrl::dispatch(const MarchOrder& order) {
  if (marchKind::isRally(order.queueType) &&
      !module<permissionCtrl>().hasPlayerPermission(gAPermission::LAUNCH_WAR))
    return gErrDef::Err_CONDITION_NOT_REACH;
  armyCtrl& army = module<armyCtrl>();
  for (const Value& troop : order.army.values())
    if (army.getArmyCount(troop["id"], gArmyOpType::normal) < troop["num"].num())
      return gErrDef::Err_CONDITION_NOT_REACH;
  for (const Value& res : order.resourceList.values())
    if (playerGoods::count(res["id"]) < res["num"].num()) return gErrDef::Err_CONDITION_NOT_REACH;
  for (const Value& troop : order.army.values()) army.addArmy(troop["id"], -troop["num"].num());
  for (const Value& res : order.resourceList.values())
    playerGoods::pay(res["id"], res["num"].num());

  long long own = module<realmWorld>().own().minfo().uid();
  bool isRally = marchKind::isRally(order.queueType);
  const auto target = module<realmMap>().at(order.toPoint.x, order.toPoint.y);
  double moveTime = secondsTo(order.toPoint, target ? target->objType() : 0, isRally, order.heroes);
  Table heroes;
  for (const Value& id : order.heroes.values())
    if (const auto hero = module<heroCtrl>().getHero(id)) heroes.push(hero->table.copy());
  double seconds = isRally ? order.rallyTime : moveTime;
  MarchQueue march =
      Table{{"queueType", order.queueType},
            {"status", isRally ? gMapMoveLineStatusType::moveLineStatusTypeRally
                               : gMapMoveLineStatusType::moveLineStatusTypeMoving},
            {"statusEndTime", serviceFunctions::systemTime() + seconds},
            {"moveTime", moveTime},
            {"massId", order.massId},
            {"from", Table{{"army", order.army}, {"heros", Table{{std::to_string(own), heroes}}}}},
            {"data", Table{{"data", Table{{"resourceList", order.resourceList}}},
                           {"load", loadOf(order.army, getArmyWeightPlus(order.heroes))}}}};
  kingdomMapCell.add(march, own, order.toPoint.x, order.toPoint.y);
  return gErrDef::Err_None;
}

// ---- anybody's

int kingdomMapCtrl::getHallWarCount() const {
  return kingdomMapCell.getWarHallAttackCount() + kingdomMapCell.getWarHallDefendCount() +
         kingdomMapCell.getWarHallActivityCount();
}

bool kingdomMapCtrl::isHasMassQueue4Uid(const Value& uid) const {
  return hasAny([&](const MarchQueue& march) {
    return march.uid() == uid.num() && (march.massId() || marchKind::isRally(march.queueType()));
  });
}

bool kingdomMapCtrl::hasKWQueue(const Value& uid) const {
  return hasAny([&](const MarchQueue& march) {
    int target = march.to()["objType"].integer();
    return march.uid() == uid.num() && (target == gMapObjTypeDef::mapObjTypeCastale ||
                                        target == gMapObjTypeDef::mapObjTypeBattery);
  });
}

bool kingdomMapCtrl::hasAtkAllianceBuildQueue(const Value& uid) const {
  double who = uid.num(double(module<realmWorld>().own().minfo().uid()));
  return hasAny([&](const MarchQueue& march) {
    return march.uid() == who && marchKind::isAttack(march.queueType()) &&
           marchKind::isOnAllianceBuild(march.queueType());
  });
}

// ---- requests

bool kingdomMapCtrl::reqIsSafe() const {
  return module<buffCtrl>().queryCityBuff(gBuffEffect::PEACE_SHIELD).has_value();
}

Request kingdomMapCtrl::reqBackQueueById(const Value& id) {
  return putOff("kingdomMapCtrl.reqBackQueueById", std::tie(id),
                [this](const Value& id) { reqBackAllQueue(Table::list({id})); });
}

Request kingdomMapCtrl::reqBackAllQueue(const Table& ids) {
  return putOff("kingdomMapCtrl.reqBackAllQueue", std::tie(ids), [this](const Table& ids) {
    for (const Value& id : ids.values())
      if (auto march = kingdomMapCell.localQueueMgr.getQueue(id)) kingdomMapCell.turnBack(*march);
    answer();
  });
}

Request kingdomMapCtrl::reqInviteJoinMass(const Value& indexID, const Table& uids) {
  return putOff("kingdomMapCtrl.reqInviteJoinMass", std::tie(indexID, uids),
                [this](const Value& indexID, const Table& uids) {
                  if (uids.isEmpty() || !kingdomMapCell.isHasWarHallQueues(indexID))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  MemberInfo own = module<realmWorld>().own().minfo();
                  Table times = own.inviteMassTime();
                  times.setById(indexID, serviceFunctions::systemTime());
                  own.inviteMassTime(times);
                  answer("MESSAGE_ALLIANCE_WAR_INVITE_TIME");
                });
}

List<MarchQueue> kingdomMapCtrl::garrison(int x, int y) const {
  List<MarchQueue> marches;
  for (const Table::Entry& e : kingdomMapCell.localQueueMgr.marches)
    if (MarchQueue march = e.value; march.isWorking() && march.isHeadingFor(x, y))
      marches.push(march);
  return marches;
}

Request kingdomMapCtrl::reqArmyHelpList() {
  return putOff("kingdomMapCtrl.reqArmyHelpList", [this] {
    CityTile home = playerCity().getCurCityPos();
    Table troops;
    for (const MarchQueue& march : garrison(home.x, home.y))
      if (march.queueType() == moveLineTypeArmyHelp) troops.push(Table{{"data", march}});
    answer("MESSAGE_REINFORCEMENTS_ADD", {{"data", troops}});
  });
}

Request kingdomMapCtrl::reqArmyHelpNum(const Value& uid, const Value& instanceID) {
  return putOff("kingdomMapCtrl.reqArmyHelpNum", std::tie(uid, instanceID),
                [this](const Value& uid, const Value& instanceID) {
                  constexpr MessageName kReply = "MESSAGE_WORLD_MAP_ARMYHELP_REQDATA";
                  auto target = module<realmMap>().city(uid);
                  if (!target) target = module<realmMap>().object(instanceID);
                  if (!target)
                    return answer(kReply, {{"err", gErrDef::Err_MAP_QUEUE_POS_CHANGE},
                                           {"errCode", gErrDef::Err_MAP_QUEUE_POS_CHANGE}});
                  double max = target->uid() ? target->lv() * kHelpPerCastleLv : kGuardsPerBuilding;
                  answer(kReply,
                         {{"data", Table{{"curNum", soldiersOf(garrison(target->x(), target->y()))},
                                         {"maxNum", max},
                                         {"x", target->x()},
                                         {"y", target->y()},
                                         {"id", target->id()}}}});
                });
}

Request kingdomMapCtrl::reqGetCastleMapInfo(const Value& uid) {
  return putOff("kingdomMapCtrl.reqGetCastleMapInfo", std::tie(uid), [this](const Value& uid) {
    auto city = module<realmMap>().city(uid);
    auto lord = module<realmWorld>().lord(uid);
    if (!city || !lord)
      return answer("MESSAGE_MARKET_GETUSERINFO", {{"err", gErrDef::Err_MAP_QUEUE_POS_CHANGE}},
                    uid);
    answer("MESSAGE_MARKET_GETUSERINFO",
           {{"data", Table{{"nickName", lord->uinfo().nickName()},
                           {"x", city->x()},
                           {"y", city->y()},
                           {"id", city->id()},
                           {"level", city->lv()}}}},
           uid);
  });
}

// ---- buildings and their garrisons

Table kingdomMapCtrl::getBuild(const MapObject& object) const {
  Table build = object.table["build"].table().copy();
  for (TerritoryBuilding b : module<allianceTerritoryAPI>().getBuildings()) {
    b.update();
    if (b.isPlaced() && b.getPos() == CityTile{object.x(), object.y()})
      build.merge({{"id", b.id()},
                   {"buildingState", b.buildingState()},
                   {"buildSpeed", b.buildSpeed()},
                   {"hp", b.currentHP()},
                   {"hpMax", b.HPMax()},
                   {"stateEndTime", b.buildStateTime()},
                   {"buildInfo", Table{{"todayBuildScore", map_["todayBuildScore"]}}}});
  }
  List<MarchQueue> marches = garrison(object.x(), object.y());
  Table guards;
  for (const MarchQueue& march : marches)
    if (march.isFromAlliance(object.aid())) guards.push(march.getMemberRecord());
  if (!build.has("id")) build.set("id", object.objId());
  build.set("guards", guards);
  build.set("defAid", object.aid());
  build.set("guardArmyTotalNum", soldiersOf(marches));
  build.set("guardArmyCapacity", kGuardsPerBuilding);

  Value captain = captains_[object.id()];
  if (captain.isNothing()) captain = guards[1]["playerID"];
  build.set("captainerId", captain);
  if (auto lord = module<realmWorld>().lord(captain)) {
    build.set("captainer", Table{{"nickName", lord->uinfo().nickName()}});
    build.set("leagueAbbrName", lord->uinfo().allianceAbbr());
  }
  return build;
}

Request kingdomMapCtrl::reqMapObjInfo(int x, int y, const Value& id, const Value& kingdomId) {
  return putOff("kingdomMapCtrl.reqMapObjInfo", std::tie(x, y, id, kingdomId),
                [this](int x, int y, const Value& id, const Value& kingdomId) {
                  auto object = module<realmMap>().at(x, y);
                  if (!object || object->id() != id.text())
                    return answer("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE",
                                  {{"data", Table::list({Table{{"id", id}}})}});
                  Table data = object->table.copy();
                  data.set("build", getBuild(*object));
                  answer("MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO", {{"data", data}});
                });
}

Request kingdomMapCtrl::reqChangeBuildCaptain(const Value& uid, int x, int y) {
  return putOff(
      "kingdomMapCtrl.reqChangeBuildCaptain", std::tie(uid, x, y),
      [this](const Value& uid, int x, int y) {
        auto object = module<realmMap>().at(x, y);
        bool isGuard = false;
        for (const MarchQueue& march : garrison(x, y)) isGuard |= march.uid() == uid.num();
        if (!object || !isGuard) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        captains_.set(object->id(), uid);
        Table changed = object->table.copy();
        changed.set("build", getBuild(*object));
        answer("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", {{"data", Table::list({changed})}});
        announce("MESSAGE_WORLD_BUILD_CAPTAIN_CHANGED", {{"uid", uid}});
      });
}

Request kingdomMapCtrl::reqQueueWatchTowerData(const Table& ids) {
  return putOff("kingdomMapCtrl.reqQueueWatchTowerData", std::tie(ids), [this](const Table& ids) {
    auto march = kingdomMapCell.localQueueMgr.getQueue(ids[1]);
    if (!march)
      return answer("MESSAGE_SERVER_WATCHTOWER_DETAILBACK",
                    {{"err", gErrDef::Err_QUEUE_NOT_FOUND}, {"indexID", ids[1]}});
    answer("MESSAGE_SERVER_WATCHTOWER_DETAILBACK", {{"data", *march}});
  });
}

Table kingdomMapCtrl::workers(int queueType, int x, int y, const Table& ids) const {
  Table allIds, queues;
  for (const MarchQueue& march : garrison(x, y)) {
    if (march.queueType() != queueType) continue;
    allIds.push(march.id());
    bool isAsked = ids.isEmpty() || placeOfId(ids, march.id());
    if (isAsked && queues.size() < kPageSize) queues.push(march.getMemberRecord());
  }
  Table data{{"queues", queues}};
  if (ids.isEmpty()) data.set("allQueueIds", allIds);
  return data;
}

Request kingdomMapCtrl::reqSuperResQueuesByIds(int x, int y, const Value& iid, const Table& ids) {
  return putOff("kingdomMapCtrl.reqSuperResQueuesByIds", std::tie(x, y, iid, ids),
                [this](int x, int y, const Value& iid, const Table& ids) {
                  answer("MESSAGE_ALLIANCE_BUILD_INFOLIST_UPDATE",
                         {{"data", workers(moveLineTypeSuperResource, x, y, ids)}, {"iid", iid}});
                });
}

Request kingdomMapCtrl::reqRoseGardenQueuesByIds(int x, int y, const Value& iid, const Table& ids) {
  return putOff("kingdomMapCtrl.reqRoseGardenQueuesByIds", std::tie(x, y, iid, ids),
                [this](int x, int y, const Value& iid, const Table& ids) {
                  answer("MESSAGE_ALLIANCE_ROSE_BUILD_INFOLIST_UPDATE",
                         {{"data", workers(moveLineTypeRoseGarden, x, y, ids)}, {"iid", iid}});
                });
}

Request kingdomMapCtrl::reqExitAllianceWar() {
  return putOff("kingdomMapCtrl.reqExitAllianceWar", [this] {
    if (!worldMapDefine::isInPyramid()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    askModule("allianceWarCtrl", "leave");
    answer("MESSAGE_UI_PYRAMID_REQ_EXIT_RSP");
  });
}
