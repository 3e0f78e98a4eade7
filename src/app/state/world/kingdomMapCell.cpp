#include "app/state/world/kingdomMapCell.h"

#include <algorithm>
#include <array>
#include <set>
#include <vector>

#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/digging.h"
#include "app/state/world/marchEnd.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/treasureMapCtrl.h"

using namespace gMapMoveLineServerType;
using namespace gMapMoveLineStatusType;

namespace {

constexpr double kRallyPerCastleLv = 4000;  // soldiers that another leader can gather

long long ownAid() { return module<realmWorld>().own().minfo().aid(); }

bool isActivityTarget(int objType) {
  using namespace gMapObjTypeDef;
  constexpr int kTypes[] = {mapObjTypeBoss,     mapTypeHeroBattleBoss1, mapTypeHeroBattleBoss2,
                            mapTypeBossCapture, mapTypeGodBeast,        mapTypeRomeAncientRuins,
                            mapTypeWorshipBull, mapTypeBossRandomPos,   mapTypeWildCattleRider,
                            mapObjTypeRelics};
  return std::ranges::find(kTypes, objType) != std::end(kTypes);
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
    side.set("headid", lord->uinfo().iconID());
    side.set("avatar", lord->uinfo().avatar());
    side.set("castleLv", object.lv());
    side.set("totalFc", lord->uinfo().totalFc());
  }
  return side;
}

// What stands there, or what a march of another map tells of its target.
Table targetOf(const Table& given, int x, int y) {
  if (auto object = module<realmMap>().at(x, y)) return sideOf(*object);
  Table target{{"x", x}, {"y", y}};
  target.merge(given);
  if (!given.has("objType")) return target;
  const kingdomMapUtil::SplitId place{x, y, given["objType"].integer(),
                                      given["subMapType"].integer(), given["objId"].integer()};
  target.set("id", kingdomMapUtil::joinId(place));
  target.set("mapType", given["objType"]);
  return target;
}

CityTile tileOf(const MarchQueue& march) {
  return {march.to()["x"].integer(), march.to()["y"].integer()};
}

// What the player's soldiers have taken out of the ground.
void tellGathered(const Table& goods) {
  if (!goods.isEmpty()) tellDeed(PlayerDeed::Gather);
  for (const Value& res : goods.values()) {
    if (res["id"] == gIDDef::FOOD) tellDeed(PlayerDeed::GatherFood, res["num"].num());
    if (res["id"] == gIDDef::WOOD) tellDeed(PlayerDeed::GatherWood, res["num"].num());
  }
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

std::optional<MarchQueue> KingdomMapCell::QueueMgr::getQueue(const Value& id) const {
  Value march = marches.byId(id);
  return march.isTable() ? std::optional<MarchQueue>(march) : std::nullopt;
}

Table KingdomMapCell::MassQueueMgr::getSlaveQueueMap(const Value& rallyId) const {
  Table joined;
  for (const Table::Entry& e : marches)
    if (MarchQueue march = e.value; march.massId() && march.massId() == rallyId.num())
      joined.set(e.key, e.value);
  return joined;
}

std::optional<Table> KingdomMapCell::PosQueueMgr::getToPosIsMainQueueMap(int x, int y,
                                                                         const Value& aid,
                                                                         const Value& uid,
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

std::optional<Table> KingdomMapCell::PosQueueMgr::getToPosQueueMapByAidOrStatus(int x, int y,
                                                                                const Value& aid,
                                                                                int status) const {
  Table found;
  for (const Table::Entry& e : marches)
    if (MarchQueue march = e.value; march.isHeadingFor(x, y) && march.isFromAlliance(aid) &&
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

// ---- how they go on

KingdomMapCell::KingdomMapCell() : localWatchTowerQueueMgr(marches_, soulMarches_) {
  localQueueMgr.marches = localMassQueueMgr.marches = localPosQueueMgr.marches = marches_;
  Table file = realm("marches");
  auto load = [&](const char* list, Table into) {
    for (const Value& row : file[list].table().values()) {
      int x = row["x"].integer(), y = row["y"].integer();
      if (auto city = module<realmMap>().city(row["target"])) x = city->x(), y = city->y();
      MarchQueue march = complete(row, row["uid"], x, y);
      into.set(march.id(), march);
    }
  };
  load("marches", marches_);
  load("soulMarches", soulMarches_);
  invitations_ = file["invitations"].table();
  localWatchTowerQueueMgr.countRedFrm();
  timer_ = Scheduler::main().every(1, [this](double) { advance(); });
}

KingdomMapCell::~KingdomMapCell() { Scheduler::main().cancel(timer_); }

MarchQueue KingdomMapCell::complete(MarchQueue march, const Value& uid, int x, int y) const {
  Table given = march.from();
  Table from;
  if (auto city = module<realmMap>().city(uid)) from = sideOf(*city);
  from.merge(given);
  double total = soldiers(from["army"].table());
  from.set("totalCount", total);
  march.uid((long long)uid.num());
  march.from(from);
  march.totalNum(total);
  march.to(targetOf(march.to(), x, y));
  Table data = march.data();
  if (march.queueType() == moveLineTypeRoseGarden)
    data.set("buildSpeed", allianceRoseGardenltCtrl::getPickSpeed(total));
  march.data(data);
  if (marchKind::isRally(march.queueType()) && !march.maxMassNum())
    march.maxMassNum(uid == Value(ownUid()) ? buildLogic::getHallofwarCapacity().total
                                            : from["castleLv"].num() * kRallyPerCastleLv);
  return march;
}

MarchQueue KingdomMapCell::add(MarchQueue march, const Value& uid, int x, int y) {
  long long newest = 0;
  for (const Table::Entry& e : marches_) newest = std::max(newest, e.key.number());
  march.id(newest + 1);
  march = complete(march, uid, x, y);
  march.statusStartTime(serviceFunctions::systemTime());
  marches_.set(newest + 1, march);
  tell(march, Change::Added);
  return march;
}

void KingdomMapCell::advance() {
  std::vector<MarchQueue> due;
  for (const Table::Entry& e : marches_) {
    MarchQueue march = e.value;
    const bool isOver = march.statusEndTime() > 0 && march.getStatusRemainTime() <= 0;
    if (isOver || hasLostItsBuilding(march) || hasLeftAlliance(march)) due.push_back(march);
  }
  for (const MarchQueue& march : due) {
    if (hasLeftAlliance(march)) {
      turnBack(march);
      continue;
    }
    // One that its rally took along or that turned back meanwhile isn't due any more.
    if (march.getStatusRemainTime() > 0) continue;
    if (march.status() == moveLineStatusTypeRally) {
      setOut(march);
    } else if (march.status() == moveLineStatusTypeMoving) {
      arrive(march);
    } else {
      turnBack(march);
    }
  }
  for (const Table::Entry& e : soulMarches_) {
    if (MarchQueue(e.value).getStatusRemainTime() > 0) continue;
    soulMarches_.set(e.key, {});
    announce("MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO", {{"indexID", e.key}});
  }
  invite();
}

// Guards go home when nothing is left to guard.
bool KingdomMapCell::hasLostItsBuilding(const MarchQueue& march) const {
  return march.isWorking() && march.queueType() == moveLineTypeGuardAllianceBuild &&
         march.to()["objType"] == gMapObjTypeDef::mapObjTypeAllianceBuild &&
         march.isFromAlliance(ownAid()) && march.getToAid().num() == ownAid() &&
         !module<allianceTerritoryAPI>().isStanding(tileOf(march));
}

// Whoever changes his alliance leaves its works, cities and rallies, and its armies leave his city.
bool KingdomMapCell::hasLeftAlliance(const MarchQueue& march) const {
  if (march.getFromAid().num() == ownAid()) return false;
  const long long player = module<realmWorld>().own().minfo().uid();
  const int type = march.queueType();
  if (type == moveLineTypeArmyHelp && march.to()["uid"] == player) return true;
  const bool isCommon = type == moveLineTypeArmyHelp || type == moveLineTypeMassSlave ||
                        type == moveLineTypeGuardAllianceBuild ||
                        type == moveLineTypeSuperResource || type == moveLineTypeRoseGarden ||
                        march.status() == moveLineStatusTypeRally;
  return isCommon && march.uid() == player;
}

// Soldiers who come or go change how fast the building grows.
void KingdomMapCell::tellBuilding(const MarchQueue& march) {
  if (march.queueType() != moveLineTypeGuardAllianceBuild || !march.isFromAlliance(ownAid()))
    return;
  double guards = 0;
  for (const Table::Entry& e : marches_)
    if (MarchQueue other = e.value; other.isWorking() && other.getToId() == march.getToId() &&
                                    other.queueType() == moveLineTypeGuardAllianceBuild)
      guards += other.totalNum();
  module<allianceTerritoryAPI>().setGuards(tileOf(march), guards);
}

// The leaders of rallies call the player in.
void KingdomMapCell::invite() {
  for (const Table::Entry& e : invitations_) {
    if (e.value["time"].num() > serviceFunctions::systemTime()) continue;
    auto rally = localQueueMgr.getQueue(e.value["massId"]);
    invitations_.set(e.key, {});
    if (!rally || !isInWarHall(*rally)) continue;
    announce("MESSAGE_ALLIANCE_WAR_INVITE_REQ",
             {{"data", Table::list({Table{{"massId", rally->id()},
                                          {"name", rally->from()["name"]},
                                          {"target", rally->to().copy()}}})}});
  }
}

void KingdomMapCell::begin(MarchQueue march, int status, double seconds) {
  double now = serviceFunctions::systemTime();
  march.status(status);
  march.statusStartTime(now);
  march.statusEndTime(seconds > 0 ? now + seconds : 0);
}

void KingdomMapCell::setOut(MarchQueue rally) {
  begin(rally, moveLineStatusTypeMoving, rally.moveTime());
  for (const Table::Entry& e : localMassQueueMgr.getSlaveQueueMap(rally.id())) {
    MarchQueue joined = e.value;
    // Who hasn't come in time stays behind.
    if (!joined.isWorking()) {
      turnBack(joined);
      continue;
    }
    joined.to(rally.to());
    begin(joined, moveLineStatusTypeMoving, rally.moveTime());
  }
  tell(rally, Change::Updated);
}

// Only one army digs at a field.
bool KingdomMapCell::isFieldTaken(const MarchQueue& march) const {
  const CityTile field = tileOf(march);
  for (const Table::Entry& e : marches_)
    if (MarchQueue other = e.value; other.isWorking() && other.isHeadingFor(field.x, field.y))
      return true;
  return false;
}

void KingdomMapCell::arrive(MarchQueue march) {
  if (march.isReturning()) return comeHome(march);
  double workTime = march.data()["workTime"].num();
  if (!workTime && march.queueType() == moveLineTypeCollResource && !isFieldTaken(march))
    workTime = fieldDigging::secondsOf(march);
  if (march.queueType() == moveLineTypeDigTreasure) workTime = treasureMapCtrl::kDigging;
  if (marchKind::isStationed(march.queueType()) || workTime > 0) {
    begin(march, moveLineStatusTypeWorking, workTime);
    tell(march, Change::Updated);
    return tellBuilding(march);
  }
  if (march.queueType() == moveLineTypeResourceHelp && march.to()["uid"] == ownUid())
    for (const Value& res : march.data()["data"]["resourceList"].table().values())
      playerGoods::gain(res["id"],
                        wholeBelow(res["num"].num() * (1 - march.data()["taxRate"].num() / 1000)));
  for (const MarchEnd* end : FeatureEntry<MarchEnd>::all())
    if (end->queueType == march.queueType()) end->arrived(march);
  turnBack(march);
}

void KingdomMapCell::turnBack(MarchQueue march) {
  if (march.isReturning()) return;
  MarchQueue before = march.table.copy();
  // Called back on its way out, it has only as far to go as it came.
  double passed = serviceFunctions::systemTime() - march.statusStartTime();
  const bool isLeft = march.getStatusRemainTime() > 0;  // before it was done
  bool isUnderWay = march.status() == moveLineStatusTypeMoving && isLeft;
  double way = isUnderWay ? passed : double(march.moveTime());
  if (march.status() == moveLineStatusTypeRally) way = 0;  // it never left
  if (march.isWorking() && march.queueType() == moveLineTypeRoseGarden)
    march.data().set("gathered", module<allianceRoseGardenCtrl>().harvest(march));
  // What it was to bring comes home with it.
  if (isUnderWay && march.queueType() == moveLineTypeResourceHelp)
    march.data().set("gathered", march.data()["data"]["resourceList"]);
  if (march.isWorking() && march.queueType() == moveLineTypeSuperResource)
    march.data().set("gathered", module<allianceBuild>().dugBy(march));
  if (march.isWorking() && march.queueType() == moveLineTypeCollResource)
    march.data().set("gathered", fieldDigging::dugBy(march));
  if (march.isWorking() && march.queueType() == moveLineTypeDigTreasure && !isLeft)
    march.data().set("gathered", module<treasureMapCtrl>().dig(tileOf(march)));
  if (march.isWorking() && march.uid() == ownUid()) tellGathered(march.data()["gathered"].table());
  march.queueType(moveLineTypeReturn);
  march.massId(0);
  begin(march, moveLineStatusTypeMoving, std::max(1.0, way));
  tell(before, Change::Removed);
  if (before.isWorking()) tellBuilding(before);
  if (marchKind::isRally(before.queueType()))
    for (const Table::Entry& e : localMassQueueMgr.getSlaveQueueMap(before.id())) turnBack(e.value);
}

void KingdomMapCell::comeHome(const MarchQueue& march) {
  marches_.set(march.id(), {});
  if (march.uid() != ownUid()) return;
  for (const Value& troop : march.from()["army"].table().values())
    module<armyCtrl>().addArmy(troop["id"], troop["num"].num());
  for (const Value& troop : march.data()["wounded"].table().values())
    module<armyCtrl>().addWounded(troop["id"], troop["num"].num());
  for (const Value& res : march.data()["gathered"].table().values())
    playerGoods::gain(res["id"], res["num"].num());
}

// ---- the war hall

bool KingdomMapCell::isWarMarch(const MarchQueue& march) const {
  int type = march.queueType();
  bool isOurs = march.isFromAlliance(ownAid()) || march.getToAid().num() == ownAid();
  return ownAid() && isOurs && !march.massId() &&
         (marchKind::isAttack(type) || type == moveLineTypeArmyHelp ||
          type == moveLineTypeGuardAllianceBuild);
}

bool KingdomMapCell::isInWarHall(const MarchQueue& march) const {
  if (!isWarMarch(march)) return false;
  // Only at an alliance's building do armies fight for a while.
  return !march.isWorking() || (marchKind::isOnAllianceBuild(march.queueType()) &&
                                marchKind::isAttack(march.queueType()));
}

Value KingdomMapCell::indexOf(const MarchQueue& march) const {
  if (march.massId()) return march.massId();
  if (marchKind::isRally(march.queueType())) return march.id();
  return march.to()["x"].text() + "_" + march.to()["y"].text() + "_" + march.getFromAid().text();
}

int KingdomMapCell::classOf(const MarchQueue& march) const {
  if (isActivityTarget(march.to()["objType"].integer())) return gAllianceQueueClassType::pve;
  return march.isFromAlliance(ownAid()) ? gAllianceQueueClassType::pvp
                                        : gAllianceQueueClassType::pvp_def;
}

Table KingdomMapCell::getAllWarHallQueue() const {
  Table entries;
  for (const Table::Entry& e : marches_) {
    MarchQueue march = e.value;
    if (!isInWarHall(march)) continue;
    Value index = indexOf(march);
    WarHallEntry entry = entries.byId(index);
    const bool isNew = entry.table.isEmpty();
    addTo(entry, march);
    if (isNew) entries.setById(index, entry);
  }
  return entries;
}

WarHallEntry KingdomMapCell::getWarHallData(const Value& indexID) const {
  WarHallEntry entry;
  if (auto rally = localQueueMgr.getQueue(indexID)) {
    if (isInWarHall(*rally) && marchKind::isRally(rally->queueType())) addTo(entry, *rally);
    return entry;
  }
  for (const Table::Entry& e : marches_)
    if (MarchQueue march = e.value; isInWarHall(march) && indexOf(march) == indexID)
      addTo(entry, march);
  return entry;
}

void KingdomMapCell::addTo(WarHallEntry& entry, const MarchQueue& march) const {
  if (entry.table.isEmpty()) {
    entry.queues(List<MarchQueue>());
    entry.isFilter(march.isFilter());
    entry.isMass(marchKind::isRally(march.queueType()));
    entry.newClassType(classOf(march));
  }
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

// The first march of an entry tells whether it counts.
int KingdomMapCell::countOf(int classType) const {
  std::set<std::array<long long, 3>> targets;  // of single marches: place and sender's alliance
  int count = 0;
  for (const Table::Entry& e : marches_) {
    const MarchQueue march = e.value;
    if (!isInWarHall(march) || classOf(march) != classType) continue;
    const Table to = march.to();
    const bool isNew =
        marchKind::isRally(march.queueType()) ||
        targets.insert({to["x"].integer(), to["y"].integer(), (long long)march.getFromAid().num()})
            .second;
    if (isNew && !march.isFilter()) ++count;
  }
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
  // The target itself has sent no march.
  side.push(Table{{"uid", main.to()["uid"]}, {"from", main.to()}, {"to", main.to()}});
  Value aid = kingdomMapUtil::getTargetAid(main.to());
  for (const Table::Entry& e : marches_)
    if (MarchQueue march = e.value; march.isFromAlliance(aid) &&
                                    march.getToId() == main.getToId() &&
                                    (march.queueType() == moveLineTypeArmyHelp ||
                                     march.queueType() == moveLineTypeGuardAllianceBuild))
      side.push(march);
  return side;
}

Table KingdomMapCell::getMassQueuesAttacker(const MarchQueue& main) const {
  return playersOf(getMassQueuesAttackQueues(main));
}

Table KingdomMapCell::getMassQueuesDefender(const MarchQueue& main, const Value& toAid) const {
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

std::optional<MarchQueue> KingdomMapCell::getWorkingCaptainQueue(const MarchQueue& march) const {
  for (const Table::Entry& e : marches_)
    if (MarchQueue holder = e.value;
        holder.id() != march.id() && holder.isWorking() && !holder.massId() &&
        marchKind::isOccupation(holder.queueType()) && holder.getToId() == march.getToId())
      return holder;
  return {};
}

// ---- what the screens hear of it

void KingdomMapCell::tell(const MarchQueue& march, Change change) {
  tellWarHall(march, change);
  tellWatchTower(march, change);
  tellGarrisons(march, change);
}

// The messages of what comes, changes and goes.
struct KingdomMapCell::Messages {
  MessageName added, updated, removed;
  MessageName of(Change change) const {
    return change == Change::Added ? added : change == Change::Updated ? updated : removed;
  }
};

void KingdomMapCell::tellWarHall(const MarchQueue& march, Change change) {
  constexpr Messages kRally{"MESSAGE_ALLIACNE_WAR_RALLY_ADD_NEW",
                            "MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE_NEW",
                            "MESSAGE_ALLIACNE_WAR_RALLY_DELETE_NEW"};
  constexpr Messages kMain{"MESSAGE_ALLIACNE_WAR_MAIN_ADD_NEW",
                           "MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW",
                           "MESSAGE_ALLIACNE_WAR_MAIN_DELETE_NEW"};
  Value index = indexOf(march);
  if (march.massId()) return announce(kRally.of(change), {{"indexID", index}});
  if (!isWarMarch(march)) return;
  // A reinforcement that has arrived leaves the hall, too.
  if (!isInWarHall(march)) change = Change::Removed;
  WarHallEntry entry = getWarHallData(index);
  Table told{{"indexID", index}};
  if (entry.queues().size() > 0)
    told.set("data", entry);
  else
    told.set("newClassType", classOf(march));
  announce(kMain.of(change), told);
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_WAR}});
}

void KingdomMapCell::tellWatchTower(const MarchQueue& march, Change change) {
  constexpr Messages kIncoming{"MESSAGE_SERVER_WATCHTOWER_ADDINFO",
                               "MESSAGE_SERVER_WATCHTOWER_EDITINFO",
                               "MESSAGE_SERVER_WATCHTOWER_REMOVEINFO"};
  if (!localWatchTowerQueueMgr.isMeant(march)) return;
  if (!localWatchTowerQueueMgr.isIncoming(march)) change = Change::Removed;
  localWatchTowerQueueMgr.countRedFrm();
  Table told{{"indexID", march.id()}};
  if (change != Change::Removed) told.set("data", march);
  announce(kIncoming.of(change), told);
}

void KingdomMapCell::tellGarrisons(const MarchQueue& march, Change change) {
  constexpr Messages kBuilding{"MESSAGE_ALLIANCE_BUILD_QUEUE_ADD_NEW",
                               "MESSAGE_ALLIANCE_BUILD_QUEUE_UPDATE_NEW",
                               "MESSAGE_ALLIANCE_BUILD_QUEUE_REMOVE_NEW"};
  constexpr Messages kMine{"MESSAGE_ALLIANCE_BUILD_INFOLIST_ADD",
                           "MESSAGE_ALLIANCE_BUILD_INFOLIST_ADD",
                           "MESSAGE_ALLIANCE_BUILD_INFOLIST_DEL"};
  constexpr Messages kGarden{"MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_ADD",
                             "MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_ADD",
                             "MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_DEL"};
  constexpr Messages kCity{"MESSAGE_REINFORCEMENTS_ADD", "MESSAGE_REINFORCEMENTS_ADD",
                           "MESSAGE_REINFORCEMENTS_SUB"};
  int type = march.queueType();
  if (marchKind::isOnAllianceBuild(type)) announce(kBuilding.of(change), {{"queueID", march.id()}});
  if (!march.isWorking()) return;

  bool isGone = change == Change::Removed;
  Value member = isGone ? Value(march.id()) : Value(march.getMemberRecord());
  const Table worker{{"data", member}, {"iid", march.to()["iid"]}};
  if (type == moveLineTypeSuperResource) announce(kMine.of(change), worker);
  if (type == moveLineTypeRoseGarden) announce(kGarden.of(change), worker);
  if (type == moveLineTypeArmyHelp && march.to()["uid"] == ownUid())
    announce(kCity.of(change),
             {{"data", Table::list({isGone ? Value(march.id()) : Value(Table{{"data", march}})})}});
}
