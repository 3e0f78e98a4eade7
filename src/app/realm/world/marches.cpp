#include "app/realm/world/marches.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/presence.h"
#include "app/realm/allianceWorks/guards.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/realm/shared/strongestFirst.h"
#include "app/realm/world/harvests.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marchNews.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/digging.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapUtil.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapMoveLineServerType;
using namespace gMapMoveLineStatusType;

namespace {

constexpr double kDiggingForTreasure = 60;  // seconds

Table allMarches() { return module<KingdomMapCell>().localQueueMgr.marches; }
Table raiders() {
  return module<KingdomMapCell>().localWatchTowerQueueMgr.getRomanWatchTowerQueue();
}
long long ownAid() { return module<realmWorld>().own().minfo().aid(); }

CityTile tileOf(const MarchQueue& march) {
  return {march.to()["x"].integer(), march.to()["y"].integer()};
}

void begin(MarchQueue march, int status, double seconds, double at) {
  march.status(status);
  march.statusStartTime(at);
  march.statusEndTime(seconds > 0 ? at + seconds : 0);
}

// Reports the resources that the player's soldiers have gathered.
void tellGathered(const Table& goods) {
  for (const Value& res : goods.values()) {
    if (res["id"] == gIDDef::FOOD) {
      tellDeed(PlayerDeed::Gather);
      tellDeed(PlayerDeed::GatherFood, res["num"].num());
    }
    if (res["id"] == gIDDef::WOOD) tellDeed(PlayerDeed::GatherWood, res["num"].num());
    if (res["id"] == gIDDef::IRON) tellDeed(PlayerDeed::GatherIron, res["num"].num());
    if (res["id"] == gIDDef::MITHRIL) tellDeed(PlayerDeed::GatherMithril, res["num"].num());
  }
}

// Updates how fast the building is built, because soldiers have come or gone.
void tellBuilding(const MarchQueue& march) {
  if (march.queueType() != moveLineTypeGuardAllianceBuild || !march.isFromAlliance(ownAid()))
    return;
  double guards = 0;
  for (const Table::Entry& e : allMarches())
    if (const MarchQueue other = e.value; other.isWorking() && other.getToId() == march.getToId() &&
                                          other.queueType() == moveLineTypeGuardAllianceBuild)
      guards += other.totalNum();
  setGuards(tileOf(march), guards);
}

// ---- armies that go home early

bool isMineStanding(const MarchQueue& march) {
  const auto found = module<allianceBuild>().getBuilding(march.to()["objId"], march.to()["iid"]);
  return found.err == gErrDef::Err_None && found.building.isPlaced();
}

// Whether the army must go home because the building that it guards or digs in is gone.
bool hasLostItsBuilding(const MarchQueue& march) {
  if (!march.isWorking() || !march.isFromAlliance(ownAid()) || march.getToAid().num() != ownAid())
    return false;
  if (march.queueType() == moveLineTypeSuperResource) return !isMineStanding(march);
  if (march.queueType() == moveLineTypeRoseGarden)
    return !module<allianceRoseGardenCtrl>().getBuildingByIID(march.to()["iid"]);
  return march.queueType() == moveLineTypeGuardAllianceBuild &&
         march.to()["objType"] == gMapObjTypeDef::mapObjTypeAllianceBuild &&
         !module<allianceTerritoryAPI>().buildingAt(tileOf(march));
}

// Whether the lord whom the army helps, or is on its way to help, has changed alliance.
bool hasLostItsAlly(const MarchQueue& march) {
  const int type = march.queueType();
  if (type != moveLineTypeArmyHelp && type != moveLineTypeResourceHelp) return false;
  const auto helped = module<realmWorld>().lord(march.to()["uid"]);
  return helped && helped->minfo().aid() != march.getFromAid().num();
}

// Whether an ally's army has held a place for as long as planned. An army that arrived a moment
// before its rally took the place got its `workTime` later, and has no `statusEndTime`.
bool hasHeldLongEnough(const MarchQueue& march, double now) {
  const double workTime = march.data()["workTime"].num();
  return march.isWorking() && workTime > 0 && march.statusEndTime() <= 0 &&
         march.statusStartTime() + workTime <= now;
}

// Whether the army must go home because a lord has left an alliance: the lord's armies leave the
// alliance's buildings, cities and rallies, and the alliance's armies leave the lord's city.
bool hasLeftAlliance(const MarchQueue& march) {
  const double then = march.getFromAid().num();
  const int type = march.queueType();
  const realmWorld& world = module<realmWorld>();
  if (hasLostItsAlly(march)) return true;
  const bool isCommon = type == moveLineTypeArmyHelp || type == moveLineTypeResourceHelp ||
                        type == moveLineTypeMassSlave || type == moveLineTypeGuardAllianceBuild ||
                        type == moveLineTypeSuperResource || type == moveLineTypeRoseGarden ||
                        marchKind::isOccupation(type) || march.status() == moveLineStatusTypeRally;
  const auto lord = world.lord(march.uid());
  return isCommon && then > 0 && lord && double(lord->minfo().aid()) != then;
}

// Whether the army is an enemy's that must turn back, because its lord and the player now belong to
// the same alliance, or to allied ones.
bool hasMadePeace(const MarchQueue& march) {
  const int type = march.queueType();
  const bool isHostile =
      marchKind::isAttack(type) || type == moveLineTypeScout || type == moveLineTypeDuel;
  return isHostile && march.to()["uid"] == ownUid() && march.uid() != ownUid() &&
         (march.isFromAlliance(ownAid()) ||
          module<allianceRelationCtrl>().isAlly((long long)march.getFromAid().num()));
}

// Enters the player's new alliance into the marches on the player's city, so that the alliance sees
// them coming and its helpers fight.
void followPlayersAlliance() {
  const auto alliance = module<realmWorld>().alliance(ownAid());
  bool hasChanged = false;
  for (const Table::Entry& e : allMarches()) {
    Table city = MarchQueue(e.value).to();
    if (city["uid"] != ownUid() || city["objType"] != gMapObjTypeDef::mapObjTypePlayer ||
        city["aid"].num() == ownAid())
      continue;
    city.set("aid", ownAid());
    city.set("allianceAbb", alliance ? alliance->property().abbr() : "");
    hasChanged = true;
  }
  if (!hasChanged) return;
  push("MESSAGE_ALLIACNE_WAR_MAIN_REFRESH");
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_WAR}});
}

// Updates `side` with `facts`. Returns whether anything has changed.
bool retell(Table side, const Table& facts) {
  bool hasChanged = false;
  for (const Table::Entry& fact : facts) {
    if (side[fact.key] == fact.value) continue;
    side.set(fact.key, fact.value);
    hasChanged = true;
  }
  return hasChanged;
}

// Updates the names and signs of the player and their alliance in all armies that belong to them or
// march against them.
void followNames() {
  const PlayerInfo player = module<realmWorld>().own().uinfo();
  const Table lord{
      {"name", player.nickName()}, {"headid", player.iconID()}, {"avatar", player.avatar()}};
  Table signs;
  if (const auto alliance = module<realmWorld>().alliance(ownAid())) {
    const AllianceProperty property = alliance->property();
    signs = {{"allianceAbb", property.abbr()},
             {"allianceFlag", property.flag()},
             {"allianceColour", property.allianceColour()}};
  }
  bool hasChanged = false;
  for (const Table& marches : {allMarches(), raiders()})
    for (const Table::Entry& e : marches) {
      const MarchQueue march = e.value;
      for (const Table& side : {march.from(), march.to()}) {
        if (side["uid"] == ownUid()) hasChanged |= retell(side, lord);
        if (side["aid"].num() == ownAid()) hasChanged |= retell(side, signs);
      }
    }
  if (hasChanged) push("MESSAGE_ALLIACNE_WAR_MAIN_REFRESH");
}

// ---- the next phase of a march

void tellEnd(const MarchQueue& march) {
  for (const MarchEnd* end : FeatureEntry<MarchEnd>::all())
    if (end->queueType == march.queueType()) end->arrived(march);
}

void setOut(MarchQueue rally, double at) {
  begin(rally, moveLineStatusTypeMoving, rally.moveTime(), at);
  for (const Table::Entry& e :
       module<KingdomMapCell>().localMassQueueMgr.getSlaveQueueMap(rally.id())) {
    MarchQueue joined = e.value;
    // Members who haven't arrived in time stay behind.
    if (!joined.isWorking()) {
      tellEnd(joined);
      marches::turnBack(joined, at);
      continue;
    }
    joined.to(rally.to());
    joined.moveTime(rally.moveTime());  // the way home is as long as the rally's way to the target
    begin(joined, moveLineStatusTypeMoving, rally.moveTime(), at);
  }
  marchNews::updated(rally);
}

// Soldiers for whom the hospital had no bed have died. Corrects the reports of their last battles.
void tellDead(const MarchQueue& march, const Value& id, double dead) {
  const Table battles = march.data()["battles"].table();
  for (int i = battles.size(); i > 0; --i) {
    const Table battle = battles[i].table();
    const auto report = module<mailMgr>().query((long long)battle["mail"].num());
    if (!report) continue;
    const Value side = report->property().data()["battleInfo"][battle["side"].text()];
    for (ReportedTroop troop : troopsOf(side, ownUid())) {
      if (!troop.isSoldier() || id != troop.battleItemId()) continue;
      const double changed = std::min(dead, troop.wounded());
      troop.lost(troop.lost() + changed);
      troop.wounded(troop.wounded() - changed);
      dead -= changed;
    }
  }
}

void comeHome(const MarchQueue& march) {
  allMarches().set(march.id(), {});
  if (march.uid() != ownUid()) return;
  for (const Value& troop : march.from()["army"].table().values())
    playerGoods::gain(troop["id"], troop["num"].num());
  for (const Value& troop : strongestFirst(march.data()["wounded"].table()).values()) {
    const double num = troop["num"].num();
    const double dead = num - playerGoods::addWounded(troop["id"], num);
    if (dead > 0) tellDead(march, troop["id"], dead);
  }
  Table brought;
  for (const Value& res : march.data()["gathered"].table().values()) {
    playerGoods::gain(res["id"], res["num"].num());
    if (res["num"].num() > 0) brought.push(res);
  }
  if (brought.isEmpty()) return;
  constexpr double kJustNow = 5;  // seconds; a player who was away doesn't see them unload
  if (ItIsStill::ago() < kJustNow)
    push("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS", {{"items", brought}});
}

// Whether an army is already digging at the field, where there is only room for one.
bool isFieldTaken(const MarchQueue& march) {
  const CityTile field = tileOf(march);
  for (const Table::Entry& e : allMarches())
    if (const MarchQueue other = e.value; other.isWorking() && other.isHeadingFor(field.x, field.y))
      return true;
  return false;
}

bool digsAtField(const MarchQueue& march) {
  return march.queueType() == moveLineTypeCollResource && !march.data()["workTime"].num();
}

Table rests() { return records("marches")["rests"].table(); }

// Starts with the fraction of a unit of the resource that the player's last army has left over.
void beginDigging(MarchQueue march) {
  march.data().set("haste", fieldDigging::hasteOf(march));
  const int resource = fieldDigging::resourceAt(march.to()["objId"]);
  if (march.uid() != ownUid()) return;
  march.data().set("rest", rests().byId(resource));
  rests().setById(resource, {});
}

void leaveRest(const MarchQueue& march) {
  const int resource = fieldDigging::resourceAt(march.to()["objId"]);
  if (march.uid() != ownUid() || !resource) return;
  // Another army may have left over a fraction of a unit, too.
  const double before = rests().byId(resource).num();
  rests().setById(resource, before + fieldDigging::restOf(march));
}

double workTimeOf(const MarchQueue& march) {
  if (march.queueType() == moveLineTypeDigTreasure) return kDiggingForTreasure;
  if (!digsAtField(march)) return march.data()["workTime"].num();
  return isFieldTaken(march) ? 0 : fieldDigging::secondsOf(march);
}

// Shortens the work of an army that has become faster. The end is never later than the player was
// told.
void hastenField(MarchQueue march, double now) {
  const double whole = march.getOrgStatusTotalTime(), quicker = fieldDigging::secondsOf(march);
  if (quicker <= 0 || quicker > whole - 1) return;
  const double left = (march.statusEndTime() - now) / whole;
  march.statusStartTime(now - (1 - left) * quicker);
  march.statusEndTime(now + left * quicker);
  marchNews::updated(march);
}

// Keeps what has been dug so far when the speed changes. Also stores when a boost ends, even for
// armies that are still on their way, because it may end while the player is away.
void followMine(MarchQueue march, double now) {
  const auto speed = [&] {
    return diggingSpeed(march, allianceBuild::resourceOf(march.to()["objId"]));
  };
  const auto boost = module<buffCtrl>().queryCityBuff(gBuffEffect::GATHER_SPEED_BOOST);
  const double boostEnd = boost ? boost->finishTime() : 0;
  const Value before = march.data()["dug"];
  // When armies are sent home as of an earlier time, `now` can lie before the last change, which
  // then stays as it is.
  if (before["until"].num() > now) return;
  if (before["speed"] == speed() && before["boostEnd"].num() == boostEnd) return;
  const double num = march.isWorking() ? module<allianceBuild>().dugBy(march)[1]["num"].num() : 0.0;
  Table dug{{"until", now}, {"num", num}, {"speed", speed()}};
  if (boost) {
    const ItIsStill then(boostEnd);
    dug.merge({{"boostEnd", boostEnd}, {"speedAfter", speed()}});
  }
  march.data().set("dug", dug);
}

// Boosts and research that make the player's soldiers dig faster also apply to armies that are
// already digging.
void followDiggingSpeed(double now) {
  for (const Table::Entry& e : allMarches()) {
    const MarchQueue march = e.value;
    if (march.uid() != ownUid()) continue;
    if (march.isWorking() && digsAtField(march)) hastenField(march, now);
    if (march.queueType() == moveLineTypeSuperResource) followMine(march, now);
  }
}

void arrive(MarchQueue march, double at) {
  if (march.isReturning()) return comeHome(march);
  // An army that comes to hold a place fights for it first.
  if (marchKind::isOccupation(march.queueType())) {
    tellEnd(march);
    if (march.isReturning()) return;
  }
  if (digsAtField(march)) beginDigging(march);
  const double workTime = workTimeOf(march);
  if (marchKind::isStationed(march.queueType()) || workTime > 0) {
    begin(march, moveLineStatusTypeWorking, workTime, at);
    marchNews::updated(march);
    return tellBuilding(march);
  }
  tellEnd(march);
  marches::turnBack(march, at);
}

void goOn(const MarchQueue& march, double at) {
  if (march.status() == moveLineStatusTypeRally) {
    setOut(march, at);
  } else if (march.isWorking() && !march.isReturning()) {
    const int type = march.queueType();
    if (marchKind::isAttack(type) && marchKind::isOnAllianceBuild(type)) tellEnd(march);
    marches::turnBack(march, at);
  } else {
    arrive(march, at);
  }
}

// Returns what an army takes along when it leaves its work.
std::optional<Table> harvestOf(const MarchQueue& march, double at, bool isDone) {
  switch (march.queueType()) {
    case moveLineTypeRoseGarden:
      return pickRoses(march, at);
    case moveLineTypeSuperResource:
      return module<allianceBuild>().dugBy(march);
    case moveLineTypeCollResource:
      leaveRest(march);
      return fieldDigging::dugBy(march);
    case moveLineTypeDigTreasure:
      if (isDone) return digTreasure(tileOf(march));
  }
  return {};
}

// Returns the march that is due first, if any is due by `now`.
std::optional<MarchQueue> firstDue(double now) {
  std::optional<MarchQueue> first;
  double end = now;
  for (const Table::Entry& e : allMarches()) {
    const MarchQueue march = e.value;
    const double its = march.statusEndTime();
    if (its <= 0 || its > end || (first && its == end)) continue;
    first = march;
    end = its;
  }
  return first;
}

// ---- invitations to rallies

// Whether the player could still join that rally.
bool hasPlaceForPlayer(const MarchQueue& rally) {
  if (rally.status() != moveLineStatusTypeRally || !rally.isFromAlliance(ownAid())) return false;
  if (worldMapDefine::isInWar()) return false;  // the city and its armies are on a battlefield
  if (module<KingdomMapCell>().ownMarches().size() >= buildLogic::getExpQueueCount().total)
    return false;  // all of the player's armies are out
  double soldiers = 0;
  const List<MarchQueue> members = module<KingdomMapCell>().getMassQueuesAttackQueues(rally);
  for (int i = 1; i <= members.size(); ++i) {
    if (members[i].uid() == ownUid()) return false;
    if (i > 1) soldiers += members[i].totalNum();
  }
  return members.size() < gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT &&
         soldiers < rally.maxMassNum().value_or(0);
}

// Leaders of rallies invite the player.
void invite(double now) {
  const KingdomMapCell& map = module<KingdomMapCell>();
  Table invitations = records("marches")["invitations"].table();
  for (const Table::Entry& e : invitations) {
    if (e.value["time"].num() > now) continue;
    const auto rally = map.localQueueMgr.getQueue(e.value["massId"]);
    invitations.set(e.key, {});
    if (!rally || !hasPlaceForPlayer(*rally)) continue;
    push("MESSAGE_ALLIANCE_WAR_INVITE_REQ",
         {{"data", Table::list({Table{{"massId", rally->id()},
                                      {"name", rally->from()["name"]},
                                      {"target", rally->to().copy()}}})}});
  }
}

// After an absence, these are also called for the time in which the player was away.
const FeatureEntry<MarchSeason> digging({&followDiggingSpeed});
const FeatureEntry<MarchSeason> joining({&followAnswers});

// Each march ends at its own time, so that a player who returns after days finds their armies at
// home.
const FeatureEntry<Clockwork> marching({[](double, double now) {
  std::vector<MarchQueue> leaving;
  for (const Table::Entry& e : allMarches())
    if (const MarchQueue march = e.value; hasLostItsBuilding(march) ||
                                          hasHeldLongEnough(march, now) || hasLeftAlliance(march) ||
                                          hasMadePeace(march))
      leaving.push_back(march);
  for (const MarchQueue& march : leaving) marches::turnBack(march, now);
  followPlayersAlliance();
  followNames();
  marches::advance(now);
  followAnswers(now);
  followDiggingSpeed(now);
  invite(now);
}});

}  // namespace

void marches::advance(double now) {
  constexpr double kPause = MarchSeason::kPause, kMonth = 30 * 86400;
  Table file = records("marches");
  // In a new realm, or if the clock was set back, starts from now. After a long absence, only the
  // last month is worked through.
  if (const double end = file["pauseEnd"].num(); end <= 0 || end > now + kPause)
    file.set("pauseEnd", now);
  else if (end < now - kMonth)
    file.set("pauseEnd", now - kMonth);
  while (true) {
    const double pauseEnd = file["pauseEnd"].num(), workEnd = queues::nextEnd();
    const auto march = firstDue(std::min({now, pauseEnd, workEnd}));
    const double end = march ? march->statusEndTime() : std::min(pauseEnd, workEnd);
    const double at = std::max(end, now - PassedEnds::kLongest);
    if (at > now) return;
    const ItIsStill then(at);
    for (const MarchSeason* season : FeatureEntry<MarchSeason>::all()) season->passTo(at);
    if (march && march->statusEndTime() > at) continue;  // `passTo` has just sent the army home
    if (march) {
      goOn(*march, at);
    } else if (workEnd <= pauseEnd) {
      // From now on, soldiers who were trained or healed defend the city, and finished research
      // speeds up digging.
      queues::endFinished(at);
      followDiggingSpeed(at);
    } else {
      file.set("pauseEnd", (std::floor(at / kPause) + 1) * kPause);
    }
  }
}

MarchQueue marches::add(MarchQueue march, long long uid, CityTile to) {
  Table all = allMarches();
  // Ids aren't reused, because screens and invitations may still name an army that is home.
  long long newest = (long long)records("marches")["lastId"].num();
  for (const Table::Entry& e : all) newest = std::max(newest, e.key.number());
  records("marches").set("lastId", newest + 1);
  march.id(newest + 1);
  march = module<KingdomMapCell>().complete(march, uid, to);
  showUp(uid);
  march.statusStartTime(serviceFunctions::systemTime());
  all.set(newest + 1, march);
  marchNews::added(march);
  return march;
}

Table marches::farTarget(const std::string& id) {
  if (id.empty()) return {};
  return {{"id", id}, {"kingdomId", kingdomMapUtil::gSplitId(id).kingdom}};
}

void marches::turnBack(MarchQueue march) { turnBack(march, serviceFunctions::systemTime()); }

void marches::turnBack(MarchQueue march, double at) {
  if (march.isReturning()) return;
  const MarchQueue before = march.table.copy();
  // An army that is called back on its way out only has to return as far as it has come.
  const bool isLeft = march.statusEndTime() > at;  // before it has arrived, or finished its work
  const bool isUnderWay = march.status() == moveLineStatusTypeMoving && isLeft;
  double way = isUnderWay ? at - march.statusStartTime() : double(march.moveTime());
  if (isUnderWay)  // the army may have been sped up
    march.moveTime(march.statusEndTime() - march.statusStartTime());
  if (march.status() == moveLineStatusTypeRally) way = 0;  // the army was still in the city
  if (march.isWorking()) {
    if (const auto harvest = harvestOf(march, at, !isLeft)) march.data().set("gathered", *harvest);
    if (march.uid() == ownUid()) tellGathered(march.data()["gathered"].table());
  }
  // Goods that the army was to deliver come home with it.
  if (isUnderWay && march.queueType() == moveLineTypeResourceHelp)
    march.data().set("gathered", march.data()["data"]["resourceList"]);
  // Stamina that is still noted in the march hasn't been used for a fight, and is refunded.
  if (const double stamina = march.data()["stamina"].num(); stamina > 0) {
    playerGoods::gain(gIDDef::STAMINA, stamina);
    march.data().set("stamina", {});
  }
  march.queueType(moveLineTypeReturn);
  march.massId(0);
  begin(march, moveLineStatusTypeMoving, std::max(1.0, way), at);
  marchNews::removed(before);
  if (before.isWorking()) tellBuilding(before);
  if (marchKind::isRally(before.queueType()))
    for (const Table::Entry& e :
         module<KingdomMapCell>().localMassQueueMgr.getSlaveQueueMap(before.id()))
      turnBack(e.value, at);
}

void marches::workUntil(CityTile tile, double end) {
  for (const Table::Entry& e : allMarches())
    if (MarchQueue march = e.value; march.isWorking() && march.isHeadingFor(tile.x, tile.y))
      march.statusEndTime(end);
}

void marches::turnBackFrom(CityTile tile, double at) {
  std::vector<MarchQueue> there;
  for (const Table::Entry& e : allMarches())
    if (const MarchQueue march = e.value; march.isHeadingFor(tile.x, tile.y))
      there.push_back(march);
  for (const MarchQueue& march : there) turnBack(march, at);
}
