/*
 * Answers questions about the armies on the kingdom's map and sends the player's orders to them.
 * Most answers come from a fresh walk through the march table of KingdomMapCell, so nothing here
 * has to be updated when a march changes; limits, captains and scores come from the "kingdomMap"
 * records. The questions about whether some march exists go through hasAny, which passes over
 * armies on their way home, while those about a place start from garrison, which takes only armies
 * at work there. The two entries below report the troops and heroes that are away with marches.
 */
#include "app/state/world/kingdomMapCtrl.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/digging.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(kingdomMapCtrl);

using namespace gMapMoveLineServerType;

namespace {

constexpr double kSecondsPerTile = 4, kUsualSpeed = 8;  // for soldiers on foot
constexpr double kMinMoveTime = 20;
constexpr double kHeroLoadPerStar = 0.02;

const ConfigTable bosses("worldBoss");

Table kingdom() { return records("kingdomMap"); }

// An army moves at the pace of its slowest troop. Rows without soldiers or without a speed are
// passed over, and an army with no usable row gets the usual speed, so the result is never 0 and
// can be divided by.
double speedOf(const Table& army) {
  double slowest = 0;
  for (const Value& troop : army.values()) {
    const double speed = armyltCtrl::armyAttr(troop["id"], ARMY_ATTR::SPEED).num();
    if (troop["num"].num() > 0 && speed > 0 && (!slowest || speed < slowest)) slowest = speed;
  }
  return slowest ? slowest : kUsualSpeed;
}

// The time follows from the straight distance to the player's city. 30 tiles at speed 8 take 30 *
// 4 = 120 seconds, and with bonuses of 0.25 in total 120 / 1.25 = 96.
double secondsTo(CityTile tile, int mapObjType, int dispatchType, const Table& army,
                 const Table& heroes) {
  const CityTile home = playerCity().getCurCityPos();
  const double tiles = std::hypot(tile.x - home.x, tile.y - home.y);
  // The bonuses are fractions that are added up before they divide the time, so two of 0.5 halve
  // it.
  double faster = bonusOf(PlayerBonus::March) +
                  module<heroCtrl>().getSkillBonus(heroes, gBuffEffect::MARCH_SPEED_BOOST);
  if (mapObjType == gMapObjTypeDef::mapObjTypeNpc || mapObjType == gMapObjTypeDef::mapObjTypeBoss)
    faster += bonusOf(PlayerBonus::MarchOnMonster);
  if (dispatchType == worldMapDefine::worldMapTipButtonType_jijie)
    faster += bonusOf(PlayerBonus::RallyMarch);
  if (dispatchType == worldMapDefine::worldMapTipButtonType_zhencha)
    faster += module<beautyCtrl>().getSkillBonus("scout");
  // At the usual speed the two speeds cancel out; at 16, a tile takes 2 seconds instead of 4.
  const double seconds = tiles * kSecondsPerTile * kUsualSpeed / speedOf(army);
  // The minimum is applied last, so no bonus brings a march below 20 seconds: 3 tiles at speed 8
  // would take 12 and still need 20.
  return std::max(kMinMoveTime, std::round(seconds / (1 + faster)));
}

// How many of the player's armies are on their way to a boss of that kind. They already count
// towards the limit of its rewards.
int goingTo(ObjId boss) {
  const KingdomMapCell& map = module<KingdomMapCell>();
  int armies = 0;
  for (const MarchQueue& own : map.ownMarches()) {
    // An army that joined a rally is judged by the target of the rally's march. If that lookup
    // finds nothing, the army's own target counts.
    const Table target = map.localQueueMgr.getQueue(own.massId()).value_or(own).to();
    armies += !own.isReturning() && target["objType"] == gMapObjTypeDef::mapObjTypeBoss &&
              target["objId"].num() == boss.num();
  }
  return armies;
}

// Adds to what is already counted under the same id, so 100 and 50 soldiers of one kind in two
// marches become 150.
void addTroops(Table& counts, const Value& troops) {
  for (const Value& troop : troops.table().values())
    counts.setById(troop["id"], counts.byId(troop["id"]).num() + troop["num"].num());
}

// The first function counts the soldiers that marches took along, the second the wounded among
// them. Neither leaves out returning armies, so soldiers stay counted for as long as the player's
// list holds their march.
const FeatureEntry<ArmyOut> marching({[] {
                                        Table counts;
                                        for (const MarchQueue& march :
                                             module<kingdomMapCtrl>().getMapEventList())
                                          addTroops(counts, march.from()["army"]);
                                        return counts;
                                      },
                                      [] {
                                        Table counts;
                                        for (const MarchQueue& march :
                                             module<kingdomMapCtrl>().getMapEventList())
                                          addTroops(counts, march.data()["wounded"]);
                                        return counts;
                                      }});

// The heroes of a march are kept by player, so only the row of the march's own player is read. The
// table serves as a set: the ids are its keys.
const FeatureEntry<HeroesOut> leading({[] {
  Table ids;
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList())
    for (const Value& hero : march.from()["heros"].table().byId(march.uid()).table().values())
      ids.setById(hero["id"], true);
  return ids;
}});

}  // namespace

// Stops at the first march that passes the test. Since returning armies are skipped before the
// test, the callers needn't check for them.
template <class F>
bool kingdomMapCtrl::hasAny(F&& test) const {
  for (const Table::Entry& e : kingdomMapCell.localQueueMgr.marches)
    if (MarchQueue march = e.value; !march.isReturning() && test(march)) return true;
  return false;
}

// Reads the player's id once, before the walk, rather than for each march.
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

Table kingdomMapCtrl::getCastleAppearance() const { return kingdom()["castleAppearance"].table(); }

// Armies under way are added to the recorded attacks, so that the limit can't be passed by sending
// several at once. With a limit of 5, 3 recorded attacks and 1 army under way still allow another;
// with 2 under way the answer is no.
bool kingdomMapCtrl::canGetBossAttackRewards(ObjId objId) const {
  return kingdom()["bossAttacks"].table().byId(objId).num() + goingTo(objId) <
         bosses.value(objId, "maxAttackNum").num();
}
// Each army under way counts as a possible kill, though it may not turn out to be one.
bool kingdomMapCtrl::canGetBossKillRewards(ObjId objId) const {
  return kingdom()["bossKills"].table().byId(objId).num() + goingTo(objId) <
         bosses.value(objId, "maxKillNum").num();
}

kingdomMapCtrl::Gathering kingdomMapCtrl::getSuperResCollInfo(PlacedId iid, int x, int y) const {
  Gathering all;
  for (const MarchQueue& march : garrison(x, y)) {
    // The garrison holds all kinds of marches at the tile, so both the kind and the mine's own id
    // have to match.
    if (march.queueType() != moveLineTypeSuperResource || march.to()["iid"].num() != iid.num())
      continue;
    all.num += march.totalNum();
    all.speed += diggingSpeed(march, allianceBuild::resourceOf(march.to()["objId"]));
  }
  return all;
}

// ---- the player's marches

bool kingdomMapCtrl::hasQueue2MapObj(const Value& id) const {
  return hasOwn([&](const MarchQueue& march) { return march.getToId() == id; });
}

// Stricter than hasQueue2MapObj: the march must also be of a kind that concerns alliance
// buildings.
bool kingdomMapCtrl::hasAllianceBuildQueue2MapObj(const Value& id) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.getToId() == id && marchKind::isOnAllianceBuild(march.queueType());
  });
}

// Compares the player who is helped, not the tile.
bool kingdomMapCtrl::hasArmyHelpQueue2Player(PlayerId uid) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.queueType() == moveLineTypeArmyHelp && march.to()["uid"].num() == uid.num();
  });
}

bool kingdomMapCtrl::hasQueue2AllianceBuild(PlacedId iid) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.queueType() == moveLineTypeSuperResource && march.to()["iid"].num() == iid.num();
  });
}

bool kingdomMapCtrl::hasQueue2RoseGarden(PlacedId iid) const {
  return hasOwn([&](const MarchQueue& march) {
    return march.queueType() == moveLineTypeRoseGarden && march.to()["iid"].num() == iid.num();
  });
}

bool kingdomMapCtrl::isHasMassQueue() const {
  return isHasMassQueue4Uid(module<realmWorld>().own().minfo().uid());
}

double kingdomMapCtrl::getArmyMoveTime(int mapObjType, int dispatchType, const Value& army,
                                       CityTile tile, const Table& heroes) const {
  return secondsTo(tile, mapObjType, dispatchType, army.table(), heroes);
}

// Each star adds 0.02: with a bonus of 0.1, heroes of 3 and 5 stars give 0.1 + 0.06 + 0.1 = 0.26.
// Ids for which no hero is found add nothing.
double kingdomMapCtrl::getArmyWeightPlus(const Table& heroes) const {
  double plus = bonusOf(PlayerBonus::Load);
  for (const Value& id : heroes.values())
    if (auto hero = module<heroCtrl>().getHero(id)) plus += hero->star() * kHeroLoadPerStar;
  return plus;
}

// ---- marches of all players

int kingdomMapCtrl::getHallWarCount() const {
  return kingdomMapCell.getWarHallAttackCount() + kingdomMapCell.getWarHallDefendCount() +
         kingdomMapCell.getWarHallActivityCount();
}

// Whether the player has joined or leads a rally. A rally is over when it has captured a place:
// from then on, each of its armies holds the place on its own.
bool kingdomMapCtrl::isHasMassQueue4Uid(PlayerId uid) const {
  return hasAny([&](const MarchQueue& march) {
    // Armies that joined are recognised by their massId; this covers the leader, whose march has
    // the rally's type.
    const bool leads = marchKind::isRally(march.queueType()) && !march.isWorking();
    return march.uid() == uid.num() && (march.massId() || leads);
  });
}

bool kingdomMapCtrl::hasKWQueue(PlayerId uid) const {
  return hasAny([&](const MarchQueue& march) {
    int target = march.to()["objType"].integer();
    return march.uid() == uid.num() && (target == gMapObjTypeDef::mapObjTypeCastale ||
                                        target == gMapObjTypeDef::mapObjTypeBattery);
  });
}

bool kingdomMapCtrl::hasAtkAllianceBuildQueue(PlayerId uid) const {
  // Without a `uid` the number falls back to the player's own id.
  double who = uid.num(double(module<realmWorld>().own().minfo().uid()));
  return hasAny([&](const MarchQueue& march) {
    return march.uid() == who && marchKind::isAttack(march.queueType()) &&
           marchKind::isOnAllianceBuild(march.queueType());
  });
}

// Only the peace shield decides; how long it still lasts plays no part.
bool kingdomMapCtrl::reqIsSafe() const {
  return module<buffCtrl>().queryCityBuff(gBuffEffect::PEACE_SHIELD).has_value();
}

// ---- buildings and their garrisons

List<MarchQueue> kingdomMapCtrl::garrison(int x, int y, int farKingdom) const {
  List<MarchQueue> marches;
  // Armies of all alliances are included, so callers that want one side must filter the result.
  for (const Table::Entry& e : kingdomMapCell.localQueueMgr.marches)
    if (MarchQueue march = e.value; march.isWorking() && march.isHeadingFor(x, y, farKingdom))
      marches.push(march);
  return marches;
}

Table kingdomMapCtrl::getBuild(const MapObject& object) const {
  // A copy, so that what is added below doesn't end up in the map object itself.
  Table build = object.table["build"].table().copy();
  // The alliance's own buildings are known in more detail than the map object tells. They are
  // matched by tile, and updated first so that the state and hit points read below are current.
  for (TerritoryBuilding b : module<allianceTerritoryAPI>().getBuildings()) {
    b.update();
    if (b.isPlaced() && b.getPos() == CityTile{object.x(), object.y()})
      build.merge({{"id", b.id()},
                   {"buildingState", b.buildingState()},
                   {"buildSpeed", b.buildSpeed()},
                   {"hp", b.currentHP()},
                   {"hpMax", b.HPMax()},
                   {"stateEndTime", b.buildStateTime()},
                   {"buildInfo", Table{{"todayBuildScore", kingdom()["todayBuildScore"]}}}});
  }
  Table guards;  // without the attackers who fight there
  double soldiers = 0;
  // The last part of the object's id names the kingdom, 0 for the player's own, so that the same
  // tile in another kingdom isn't mixed up with it.
  for (const MarchQueue& march :
       garrison(object.x(), object.y(), kingdomMapUtil::gSplitId(object.id()).kingdom)) {
    if (!march.isFromAlliance(object.aid())) continue;
    guards.push(march.getMemberRecord());
    soldiers += march.totalNum();
  }
  // An id merged in from the alliance's building takes precedence.
  if (!build.has("id")) build.set("id", object.objId());
  build.set("guards", guards);
  build.set("defAid", object.aid());
  build.set("guardArmyTotalNum", soldiers);
  build.set("guardArmyCapacity", kGuardsPerBuilding);

  // The first to arrive leads until another player is appointed, and again once that player has
  // left.
  const Value appointed = kingdom()["captains"][object.id()];
  // Kept in a variable because `first` points into it.
  const std::vector<Value> all = guards.values();
  // false sorts before true, so the appointed player wins whatever the time. If guards began at
  // 100 and 200 and the second is appointed, (false, 200) comes before (true, 100).
  const auto first = std::ranges::min_element(all, {}, [&](const Value& guard) {
    return std::pair(!(guard["playerID"] == appointed), guard["guardBeginTime"].num());
  });
  // An empty garrison has no captain.
  const Value captain = first == all.end() ? Value() : (*first)["playerID"];
  build.set("captainerId", captain);
  if (auto lord = module<realmWorld>().lord(captain)) {
    build.set("captainer", Table{{"nickName", lord->uinfo().nickName()}});
    build.set("leagueAbbrName", lord->uinfo().allianceAbbr());
  }
  return build;
}

// ---- requests

Request kingdomMapCtrl::dispatch(const MarchOrder& order) {
  return send(order.queueType, order.toPoint.x, order.toPoint.y, order.army, order.heroes,
              order.rallyTime, order.massId, order.resourceList, order.farTarget, recalls_);
}

Request kingdomMapCtrl::reqBackQueueById(MarchId id) { return reqBackAllQueue(Table::list({id})); }
Request kingdomMapCtrl::reqBackAllQueue(const Table& ids) {
  // Counted before the request goes out, so that a march ordered right afterwards already differs
  // from the one before the recall.
  ++recalls_;
  return callBack(ids);
}
