// Answers requests about places on the map and the armies there.

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/player/lordDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/strongholds.h"
#include "app/realm/base/rule.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gMapMoveLineServerType;

namespace {

constexpr int kPageSize = 8;

const kingdomMapCtrl& map() { return module<kingdomMapCtrl>(); }

const Rule helpers(kingdomMapCtrl::reqArmyHelpList, []() -> Answer {
  Table troops;
  // Includes the helpers who stay at the player's home while the city is on a battlefield.
  for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
    if (const MarchQueue march = e.value; march.isWorking() && march.to()["uid"] == ownUid() &&
                                          march.queueType() == moveLineTypeArmyHelp)
      troops.push(Table{{"data", march}});
  return {"MESSAGE_REINFORCEMENTS_ADD", {{"data", troops}}};
});

// Returns how many soldiers help at the target. Armies that are still on their way to a city count,
// too, but armies that gather there for a rally don't.
double helpersAt(const MapObject& target) {
  if (!target.uid()) return map().getBuild(target)["guardArmyTotalNum"].num();
  double soldiers = 0;
  for (const Table::Entry& e : map().kingdomMapCell.localQueueMgr.marches)
    if (const MarchQueue march = e.value;
        march.queueType() == moveLineTypeArmyHelp && march.isHeadingFor(target.x(), target.y()))
      soldiers += march.totalNum();
  return soldiers;
}

const Rule roomForHelp(
    kingdomMapCtrl::reqArmyHelpNum, [](PlayerId uid, const Value& instanceID) -> Answer {
      constexpr MessageName kReply = "MESSAGE_WORLD_MAP_ARMYHELP_REQDATA";
      auto target = module<realmMap>().city(uid);
      if (!target) target = module<realmMap>().object(instanceID);
      if (!target)
        return {kReply,
                {{"err", gErrDef::Err_MAP_QUEUE_POS_CHANGE},
                 {"errCode", gErrDef::Err_MAP_QUEUE_POS_CHANGE}},
                uid};
      return {kReply,
              {{"data", Table{{"curNum", helpersAt(*target)},
                              {"maxNum", target->uid() ? target->lv() * kHelpPerCastleLv
                                                       : kingdomMapCtrl::kGuardsPerBuilding},
                              {"x", target->x()},
                              {"y", target->y()},
                              {"id", target->id()}}}},
              uid};
    });

const Rule cityOf(kingdomMapCtrl::reqGetCastleMapInfo, [](PlayerId uid) -> Answer {
  constexpr MessageName kReply = "MESSAGE_MARKET_GETUSERINFO";
  const auto city = module<realmMap>().city(uid);
  const auto lord = module<realmWorld>().lord(uid);
  if (!city || !lord) return {kReply, {{"err", gErrDef::Err_MAP_QUEUE_POS_CHANGE}}, uid};
  return {kReply,
          {{"data", Table{{"nickName", lord->uinfo().nickName()},
                          {"x", city->x()},
                          {"y", city->y()},
                          {"id", city->id()},
                          {"level", city->lv()}}}},
          uid};
});

Table told(const MapObject& object) {
  Table data = object.table.copy();
  data.set("build", map().getBuild(object));
  return data;
}

const Rule whatStandsThere(
    kingdomMapCtrl::reqMapObjInfo, [](int x, int y, const Value& id, KingdomId) -> Answer {
      const auto object = module<realmMap>().at(x, y);
      if (!object || object->id() != id.text())
        return {"MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE",
                {{"data", Table::list({Table{{"id", id}}})}}};
      if (object->objType() == gMapObjTypeDef::mapTypeNeutralBuild)
        advanceStrongholds(serviceFunctions::systemTime());
      return {"MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO", {{"data", told(*object)}}};
    });

const Rule changeCaptain(
    kingdomMapCtrl::reqChangeBuildCaptain, [](PlayerId uid, int x, int y) -> Answer {
      const auto object = module<realmMap>().at(x, y);
      bool isGuard = false;
      for (const MarchQueue& march : map().garrison(x, y)) isGuard |= uid == march.uid();
      if (!object || !isGuard) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      Table kingdom = records("kingdomMap");
      Table captains = kingdom["captains"].table();
      captains.set(object->id(), uid);
      kingdom.set("captains", captains);
      push("MESSAGE_WORLD_BUILD_CAPTAIN_CHANGED", {{"uid", uid}});
      return {"MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", {{"data", Table::list({told(*object)})}}};
    });

// ---- what scouts find out

// Adds {id, level} of a technology or a talent, if the lord's castle is high enough for it. The
// level grows with the castle.
void addLearnt(Table& learnt, const Value& id, double castleLv, double neededLv, double mostLv) {
  if (castleLv >= neededLv)
    learnt.push(Table::list({id, std::min(castleLv - neededLv + 1, mostLv)}));
}

Table technologiesOf(double castleLv) {
  Table learnt;
  for (const Value& id : collegeDesRead::getTree(TECHNOLOGY_ATTR::military).values()) {
    const Table row = collegeDesRead::row(id);
    addLearnt(learnt, id, castleLv, row["collegeLv"].num(), row["maxLevel"].num());
  }
  return learnt;
}

Table talentsOf(double castleLv) {
  using namespace lordSkillIDDefine;
  constexpr double kMost = 5;
  Table learnt;
  for (auto [id, neededLv] : {std::pair{harvest, 5}, {fastmarch, 10}, {rescue, 15}, {fullHP, 20}})
    addLearnt(learnt, id, castleLv, neededLv, kMost);
  return learnt;
}

const Rule seenFromTower(kingdomMapCtrl::reqQueueWatchTowerData, [](const Table& ids) -> Answer {
  constexpr MessageName kReply = "MESSAGE_SERVER_WATCHTOWER_DETAILBACK";
  if (const auto march = map().kingdomMapCell.localQueueMgr.getQueue(ids[1])) {
    MarchQueue seen = march->table.copy();
    Table from = seen.from().copy();
    const double castleLv = march->uid() ? from["level"].num() : 0;
    from.merge({{"technology", technologiesOf(castleLv)}, {"ability", talentsOf(castleLv)}});
    seen.from(from);
    return {kReply, {{"data", seen}}};
  }
  return {kReply, {{"err", gErrDef::Err_QUEUE_NOT_FOUND}, {"indexID", ids[1]}}};
});

// ---- armies at work in a mine or a garden: the player's, then the others

Table workers(int queueType, int x, int y, const Table& ids) {
  std::vector<MarchQueue> there;
  for (const MarchQueue& march : map().garrison(x, y))
    if (march.queueType() == queueType) there.push_back(march);
  std::ranges::stable_sort(there, {}, [](const MarchQueue& m) { return m.uid() != ownUid(); });
  Table allIds, queues;
  for (const MarchQueue& march : there) {
    allIds.push(march.id());
    const bool isAsked = ids.isEmpty() || placeOfId(ids, march.id());
    if (isAsked && queues.size() < kPageSize) queues.push(march.getMemberRecord());
  }
  Table data{{"queues", queues}};
  if (ids.isEmpty()) data.set("allQueueIds", allIds);
  return data;
}

const Rule diggers(kingdomMapCtrl::reqSuperResQueuesByIds,
                   [](int x, int y, PlacedId iid, const Table& ids) -> Answer {
                     return {
                         "MESSAGE_ALLIANCE_BUILD_INFOLIST_UPDATE",
                         {{"data", workers(moveLineTypeSuperResource, x, y, ids)}, {"iid", iid}}};
                   });

const Rule gardeners(kingdomMapCtrl::reqRoseGardenQueuesByIds,
                     [](int x, int y, PlacedId iid, const Table& ids) -> Answer {
                       return {
                           "MESSAGE_ALLIANCE_ROSE_BUILD_INFOLIST_UPDATE",
                           {{"data", workers(moveLineTypeRoseGarden, x, y, ids)}, {"iid", iid}}};
                     });

}  // namespace
