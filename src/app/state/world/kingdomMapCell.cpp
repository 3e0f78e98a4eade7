#include "app/state/world/kingdomMapCell.h"

#include <algorithm>
#include <limits>
#include <set>
#include <vector>

#include "app/common/rules/gameDefines.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/city/buildLogic.h"
#include "app/state/items/hurriedThing.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapMoveLineServerType;
using namespace gMapMoveLineStatusType;

namespace {

constexpr double kRallyPerCastleLv = 4000;  // soldiers that another player's rally can hold

const FeatureEntry<HurriedThing> armies({[](const Value& extra) {
  const auto march = module<KingdomMapCell>().localQueueMgr.getQueue(extra["troopsID"]);
  return march ? march->statusEndTime() : 0;
}});

long long ownAid() { return module<realmWorld>().own().minfo().aid(); }

bool isActivityTarget(int objType) {
  using namespace gMapObjTypeDef;
  constexpr int kTypes[] = {mapObjTypeBoss,     mapTypeHeroBattleBoss1, mapTypeHeroBattleBoss2,
                            mapTypeBossCapture, mapTypeGodBeast,        mapTypeRomeAncientRuins,
                            mapTypeWorshipBull, mapTypeBossRandomPos,   mapTypeWildCattleRider,
                            mapObjTypeRelics};
  return std::ranges::find(kTypes, objType) != std::end(kTypes);
}

// Whether an event sends the army against the alliance.
bool isActivityArmy(const MarchQueue& march) {
  return march.from()["objType"] == gMapObjTypeDef::mapObjTypeRelics;
}

// Whether the army defends its target, or will do so if its alliance holds the place when the army
// arrives. That includes armies sent to capture the place, except those of a rally that hasn't set
// out yet.
bool defends(const Table& marches, const MarchQueue& march) {
  const MarchQueue leader = march.massId() ? MarchQueue(marches.byId(march.massId())) : march;
  const int type = leader.queueType();
  if (type == moveLineTypeArmyHelp || type == moveLineTypeGuardAllianceBuild) return true;
  return marchKind::isOccupation(type) && leader.status() != moveLineStatusTypeRally;
}

// Whether the army holds a place that was captured.
bool holdsTaken(const MarchQueue& march) {
  return march.isWorking() && !march.massId() &&
         (marchKind::isOccupation(march.queueType()) ||
          (march.queueType() == moveLineTypeGuardAllianceBuild &&
           march.to()["objType"] != gMapObjTypeDef::mapObjTypeAllianceBuild));
}

// What screens show of a place on the map.
Table sideOf(const MapObject& object) {
  Table side{{"id", object.id()},
             {"mapObjId", object.id()},
             {"x", object.x()},
             {"y", object.y()},
             {"objType", object.objType()},
             {"mapType", object.objType()},
             {"subMapType", object.subMapType()},
             {"objId", object.objId()},
             {"lv", object.lv()},
             {"level", object.lv()}};
  if (const int kingdom = kingdomMapUtil::gSplitId(object.id()).kingdom)
    side.set("kingdomId", kingdom);
  if (object.table.has("build")) side.set("iid", object.table["build"]["iid"]);
  if (isActivityTarget(object.objType())) side.set("bossType", object.objId());
  if (auto alliance = module<realmWorld>().alliance(object.aid())) {
    side.set("aid", object.aid());
    side.set("allianceAbb", alliance->property().abbr());
    side.set("allianceFlag", alliance->property().flag());
    side.set("allianceColour", alliance->property().allianceColour());
  }
  if (auto lord = module<realmWorld>().lord(object.uid())) {
    side.set("uid", object.uid());
    side.set("name", lord->uinfo().nickName());
    // An alliance of another kingdom is known only through its members.
    if (const std::string abbr = lord->uinfo().allianceAbbr(); !abbr.empty())
      side.set("allianceAbb", abbr);
    side.set("headid", lord->uinfo().iconID());
    side.set("avatar", lord->uinfo().avatar());
    side.set("castleLv", object.lv());
    side.set("totalFc", lord->uinfo().totalFc());
  }
  return side;
}

// What screens show of a march's target: the place on the map or, if the map has none, what the
// march itself says about it.
Table targetOf(const Table& given, int x, int y) {
  const realmMap& map = module<realmMap>();
  if (auto object = given.has("kingdomId") ? map.object(given["id"]) : map.at(x, y))
    return sideOf(*object);
  Table target{{"x", x}, {"y", y}};
  target.merge(given);
  if (!given.has("objType")) return target;
  const kingdomMapUtil::SplitId place{x, y, given["objType"].integer(),
                                      given["subMapType"].integer(), given["objId"].integer()};
  target.set("id", kingdomMapUtil::joinId(place));
  target.set("mapType", given["objType"]);
  return target;
}

double soldiers(const Table& army) {
  double count = 0;
  for (const Value& troop : army.values()) count += troop["num"].num();
  return count;
}

Table playersOf(const List<MarchQueue>& marches) {
  Table players;
  for (const MarchQueue& march : marches) players.push(march.from());
  return players;
}

}  // namespace

// ---- all marches

std::optional<MarchQueue> KingdomMapCell::QueueMgr::getQueue(MarchId id) const {
  Value march = marches.byId(id);
  return march.isTable() ? std::optional<MarchQueue>(march) : std::nullopt;
}

Table KingdomMapCell::MassQueueMgr::getSlaveQueueMap(MarchId rallyId) const {
  Table joined;
  for (const Table::Entry& e : marches)
    if (MarchQueue march = e.value; march.massId() && march.massId() == rallyId.num())
      joined.set(e.key, e.value);
  return joined;
}

std::optional<Table> KingdomMapCell::PosQueueMgr::getToPosIsMainQueueMap(int x, int y,
                                                                         AllianceId aid,
                                                                         PlayerId uid,
                                                                         int status) const {
  Table found;
  for (const Table::Entry& e : marches) {
    MarchQueue march = e.value;
    if (march.massId() || !march.isHeadingFor(x, y) || !march.isFromAlliance(aid)) continue;
    if (!uid.isNothing() && march.uid() != uid.num()) continue;
    if (status == 0 || march.status() == status) found.set(e.key, e.value);
  }
  return found.isEmpty() ? std::nullopt : std::optional<Table>(found);
}

std::optional<Table> KingdomMapCell::PosQueueMgr::getToPosQueueMapByAidOrStatus(
    int x, int y, AllianceId aid, int status, int farKingdom) const {
  Table found;
  for (const Table::Entry& e : marches)
    if (const MarchQueue march = e.value; march.isHeadingFor(x, y, farKingdom) &&
                                          march.isFromAlliance(aid) && defends(marches, march) &&
                                          (status == 0 || march.status() == status))
      found.set(e.key, e.value);
  return found.isEmpty() ? std::nullopt : std::optional<Table>(found);
}

List<MarchQueue> KingdomMapCell::ownMarches() const {
  List<MarchQueue> found;
  for (const Table::Entry& e : marches_)
    if (MarchQueue march = e.value; march.uid() == ownUid()) found.push(march);
  return found;
}

bool KingdomMapCell::hasWoundedQueueArmy() const {
  for (const MarchQueue& march : ownMarches())
    if (!march.data()["wounded"].table().isEmpty()) return true;
  return false;
}

// The realm's file holds only the player and the target of each march; the rest is filled in here,
// once.
KingdomMapCell::KingdomMapCell() : localWatchTowerQueueMgr(marches_, soulMarches_) {
  const RecordsGoOn makes;
  localQueueMgr.marches = localMassQueueMgr.marches = localPosQueueMgr.marches = marches_;
  Table told = records("marches");
  auto load = [&](const char* list, Table into) {
    for (const Table::Entry& e : told[list].table()) {
      const Value row = e.value;
      CityTile to{row["x"].integer(), row["y"].integer()};
      if (auto city = module<realmMap>().city(row["target"])) to = {city->x(), city->y()};
      MarchQueue march = row;
      if (!march.from().has("totalCount")) march = complete(march, row["uid"], to);
      into.set(march.id(), march);
    }
    told.set(list, into);
  };
  load("marches", marches_);
  load("soulMarches", soulMarches_);
  localWatchTowerQueueMgr.countRedFrm();
}

MarchQueue KingdomMapCell::complete(MarchQueue march, PlayerId uid, CityTile to) const {
  Table given = march.from();
  Table from;
  if (auto city = module<realmMap>().city(uid)) from = sideOf(*city);
  from.merge(given);
  double total = soldiers(from["army"].table());
  from.set("totalCount", total);
  march.uid((long long)uid.num());
  march.from(from);
  march.totalNum(total);
  march.to(targetOf(march.to(), to.x, to.y));
  Table data = march.data();
  if (march.queueType() == moveLineTypeRoseGarden)
    data.set("buildSpeed", allianceRoseGardenltCtrl::getPickSpeed(total));
  march.data(data);
  if (marchKind::isRally(march.queueType()) && !march.maxMassNum())
    march.maxMassNum(uid == Value(ownUid()) ? buildLogic::getHallofwarCapacity().total
                                            : from["castleLv"].num() * kRallyPerCastleLv);
  return march;
}

// ---- the war hall

// Whether the march attacks, helps or guards something, and is sent by the player's alliance or
// against it. Never on a battlefield, where players don't see the marches of their home kingdom.
bool KingdomMapCell::isWarMarch(const MarchQueue& march) const {
  if (worldMapDefine::isInWar()) return false;
  int type = march.queueType();
  bool isOurs = march.isFromAlliance(ownAid()) || march.getToAid().num() == ownAid();
  return ownAid() && isOurs && !march.massId() &&
         (marchKind::isAttack(type) || type == moveLineTypeArmyHelp ||
          type == moveLineTypeGuardAllianceBuild || isActivityArmy(march));
}

bool KingdomMapCell::isInWarHall(const MarchQueue& march) const {
  if (!isWarMarch(march)) return false;
  // Only fights at an alliance's building last for a while; all others are over when the army gets
  // to work.
  return !march.isWorking() || (marchKind::isOnAllianceBuild(march.queueType()) &&
                                marchKind::isAttack(march.queueType()));
}

std::vector<MarchQueue> KingdomMapCell::inWarHall() const {
  std::vector<MarchQueue> found;
  for (const Table& marches : {marches_, soulMarches_})
    for (const Table::Entry& e : marches)
      if (const MarchQueue march = e.value; isInWarHall(march)) found.push_back(march);
  return found;
}

Value KingdomMapCell::indexOf(const MarchQueue& march) const {
  if (march.massId()) return march.massId();
  if (marchKind::isRally(march.queueType())) return march.id();
  const std::string index =
      march.to()["x"].text() + "_" + march.to()["y"].text() + "_" + march.getFromAid().text();
  return march.farKingdom() ? index + "_" + std::to_string(march.farKingdom()) : index;
}

int KingdomMapCell::classOf(const MarchQueue& march) const {
  if (isActivityTarget(march.to()["objType"].integer()) || isActivityArmy(march))
    return gAllianceQueueClassType::pve;
  return march.isFromAlliance(ownAid()) ? gAllianceQueueClassType::pvp
                                        : gAllianceQueueClassType::pvp_def;
}

Table KingdomMapCell::warHallEntries() const {
  Table entries;
  for (const MarchQueue& march : inWarHall()) {
    Value index = indexOf(march);
    WarHallEntry entry = entries.byId(index);
    const bool isNew = entry.table.isEmpty();
    addTo(entry, march);
    if (isNew) entries.setById(index, entry);
  }
  return entries;
}

Table KingdomMapCell::getAllWarHallQueue() const { return inOrder(warHallEntries()); }

Table KingdomMapCell::inOrder(const Table& entries) const {
  std::set<long long> own;
  for (const MarchQueue& march : ownMarches())
    own.insert(march.massId() ? march.massId() : march.id());
  struct Ranked {
    bool isForeign = true;
    double end = std::numeric_limits<double>::infinity();
    Table::Entry entry;
  };
  std::vector<Ranked> ranked;
  for (const Table::Entry& e : entries) {
    Ranked next{.entry = e};
    for (const MarchQueue& march : WarHallEntry(e.value).queues()) {
      next.isForeign = next.isForeign && !own.contains(march.id());
      next.end = std::min(next.end, march.statusEndTime());
    }
    ranked.push_back(next);
  }
  std::ranges::stable_sort(ranked, {},
                           [](const Ranked& one) { return std::pair(one.isForeign, one.end); });
  Table sorted;
  for (const Ranked& one : ranked) sorted.set(one.entry.key, one.entry.value);
  return sorted;
}

WarHallEntry KingdomMapCell::getWarHallData(const Value& indexID) const {
  WarHallEntry entry;
  // The indexID of a rally is a number, that of all other entries contains "_".
  const bool isNumber = indexID.isNumber() || parseNumber(indexID.view());
  if (auto rally = isNumber ? localQueueMgr.getQueue(indexID) : std::nullopt) {
    if (isInWarHall(*rally) && marchKind::isRally(rally->queueType())) addTo(entry, *rally);
    return entry;
  }
  for (const MarchQueue& march : inWarHall())
    if (indexOf(march) == indexID) addTo(entry, march);
  return entry;
}

void KingdomMapCell::addTo(WarHallEntry& entry, const MarchQueue& march) const {
  // The filter hides an entry only if it hides all of its marches. It never hides a fight at a
  // building or a march of the player's own.
  const bool isWeak = march.isFilter() && !march.isWorking() && march.uid() != ownUid();
  if (entry.table.isEmpty()) {
    entry.queues(List<MarchQueue>());
    entry.isFilter(isWeak);
    entry.isMass(marchKind::isRally(march.queueType()));
    entry.newClassType(classOf(march));
  }
  entry.isFilter(entry.isFilter() && isWeak);
  entry.queues().push(march);
}

bool KingdomMapCell::isHasWarHallQueues(const Value& indexID) const {
  return getWarHallData(indexID).queues().size() > 0;
}

List<MarchQueue> KingdomMapCell::getSortWarHallQueues(const Value& indexID) const {
  std::vector<Value> marches = getWarHallData(indexID).queues().table.values();
  std::ranges::stable_sort(marches, [](const Value& a, const Value& b) {
    return MarchQueue(a).statusEndTime() < MarchQueue(b).statusEndTime();
  });
  return Table::listOf(marches);
}

int KingdomMapCell::countOf(int classType) const {
  int count = 0;
  for (const Table::Entry& e : warHallEntries())
    if (const WarHallEntry entry = e.value; entry.newClassType() == classType && !entry.isFilter())
      ++count;
  return count;
}
int KingdomMapCell::getWarHallAttackCount() const { return countOf(gAllianceQueueClassType::pvp); }
int KingdomMapCell::getWarHallDefendCount() const {
  return countOf(gAllianceQueueClassType::pvp_def);
}
int KingdomMapCell::getWarHallActivityCount() const {
  return countOf(gAllianceQueueClassType::pve);
}

bool KingdomMapCell::isBlock(const MarchQueue& march) const {
  return march.to()["uid"] == ownUid() && localWatchTowerQueueMgr.judgeCouldWarning(march);
}

// ---- the two sides of a rally

List<MarchQueue> KingdomMapCell::getMassQueuesAttackQueues(const MarchQueue& main) const {
  List<MarchQueue> side;
  side.push(main);
  for (const Table::Entry& e : localMassQueueMgr.getSlaveQueueMap(main.id())) side.push(e.value);
  return side;
}

List<MarchQueue> KingdomMapCell::getMassQueuesDefendQueues(const MarchQueue& main) const {
  List<MarchQueue> side;
  // The target has no march of its own, so one is made up for it.
  const Table to = main.to();
  side.push(Table{{"uid", to["uid"]}, {"from", to}, {"to", to}});
  // Somebody may have taken the place since the army set out.
  const auto captain = getWorkingCaptainQueue(main);
  const auto helpers = localPosQueueMgr.getToPosQueueMapByAidOrStatus(
      to["x"].integer(), to["y"].integer(),
      kingdomMapUtil::getTargetAid(captain ? captain->from() : to), 0, main.farKingdom());
  if (helpers)
    for (const Table::Entry& e : *helpers) side.push(e.value);
  return side;
}

Table KingdomMapCell::getMassQueuesAttacker(const MarchQueue& main) const {
  return playersOf(getMassQueuesAttackQueues(main));
}

Table KingdomMapCell::getMassQueuesDefender(const MarchQueue& main, AllianceId toAid) const {
  Table players = playersOf(getMassQueuesDefendQueues(main));
  bool isPlayer = main.to().has("uid");
  if (!isPlayer) players.remove(1);
  return players;
}

Table KingdomMapCell::getAllianceBuildingWorkdingQueues(const MarchQueue& main) const {
  Table players;
  for (const Table::Entry& e : marches_)
    if (MarchQueue march = e.value; march.isWorking() && march.getToId() == main.getToId() &&
                                    march.isFromAlliance(main.getFromAid()))
      players.push(march.from());
  return players;
}

// Of the armies that hold the target of `march`: the one that arrived first, unless another one is
// appointed.
std::optional<MarchQueue> KingdomMapCell::getWorkingCaptainQueue(const MarchQueue& march) const {
  const Value appointed = records("kingdomMap")["captains"][march.getToId().text()];
  std::optional<MarchQueue> captain;
  for (const Table::Entry& e : marches_) {
    const MarchQueue holder = e.value;
    if (holder.id() == march.id() || !holdsTaken(holder) || holder.getToId() != march.getToId())
      continue;
    if (appointed == holder.uid()) return holder;
    if (!captain || holder.statusStartTime() < captain->statusStartTime()) captain = holder;
  }
  return captain;
}
