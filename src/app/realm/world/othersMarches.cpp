// What other lords do on the map by themselves. Allies gather against bosses, join each other's
// rallies, invite the player, defend the player's city and help to build. Outsiders march on
// members, on the alliance's buildings and on the player's city.

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>
#include <utility>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/world/garrisons.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/realm/world/raiders.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/garrisonPlaces.h"
#include "app/state/world/guards.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

using namespace gMapMoveLineServerType;
using namespace gMapMoveLineStatusType;

namespace {

constexpr double kRallyPause = 1500, kGathering = 1800, kUntilCall = 60;
constexpr double kRaidPause = 4 * 3600, kStormPause = 10 * 3600;
constexpr double kJoinPause = 60, kLongestRally = 86400;
constexpr int kMostRallies = 5, kMostRaids = 3, kJoining = 3;
constexpr double kWayOfAllies = 300, kWayToBoss = 600, kWayOfDefenders = 120;

// Removes a random element from `from`, and returns it.
template <class T>
T take(std::vector<T>& from) {
  const auto at = from.begin() + Random::whole(0, (long long)from.size() - 1);
  const T taken = *at;
  from.erase(at);
  return taken;
}

// Returns for how many seconds the player had been away at `time`. What happens during an absence
// is only computed when the player returns.
double awaySince(double time) { return std::max(0.0, time - records("clock")["before"].num(time)); }

constexpr double kFewest = 100;  // soldiers; nobody sets out with fewer
constexpr double kAnyNumber = std::numeric_limits<double>::infinity();

// Returns how many soldiers a lord can have in total.
double soldiersOf(const Member& lord) {
  constexpr int kUsualKind = 405;
  constexpr double kInSoldiers = 0.25;  // share of a lord's power
  return lord.uinfo().totalFc() * kInSoldiers /
         armyltCtrl::armyAttr(kUsualKind, ARMY_ATTR::POWER).num(1);
}

// Returns the army that the lord sends, with at most `room` soldiers. The stronger the lord, the
// more soldiers. A lord who has enough sends at least `share`, so that a higher hall of war or
// embassy brings the player more help.
Table armyOf(const Member& lord, double room = kAnyNumber, double share = 0) {
  // Soldiers of all kinds: if only the player sent riders to a rally, each blow against riders
  // would hit the player's.
  constexpr std::pair<int, double> kKinds[] = {
      {404, 0.2}, {405, 0.3}, {504, 0.1}, {505, 0.1}, {602, 0.3}};
  const double usual = std::sqrt(lord.uinfo().totalFc()) * 8;
  const double soldiers =
      std::min(std::floor(std::max(usual, std::min(share, soldiersOf(lord)))), room);
  Table army;
  for (const auto& [id, part] : kKinds)
    army.push(Table{{"id", id}, {"num", std::floor(soldiers * part)}});
  return {{"army", army}};
}

// Sends an ally's army to a rally, as long as there is room. The army may already have arrived by
// the time this is computed.
void join(const MarchQueue& rally, const Member& ally, double way, double now) {
  constexpr int kAllies = gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT - 1;
  double room = rally.maxMassNum().value_or(0);
  const double share = rally.uid() == ownUid() ? room / kAllies : rally.totalNum() / kJoining;
  const List<MarchQueue> members = module<KingdomMapCell>().getMassQueuesAttackQueues(rally);
  for (int i = 2; i <= members.size(); ++i) room -= members[i].totalNum();
  if (room < kFewest) return;
  const bool isThere = now + way <= serviceFunctions::systemTime();
  marches::add(Table{{"queueType", moveLineTypeMassSlave},
                     {"status", isThere ? moveLineStatusTypeWorking : moveLineStatusTypeMoving},
                     {"statusEndTime", isThere ? 0 : now + way},
                     {"moveTime", way},
                     {"massId", rally.id()},
                     {"from", armyOf(ally, room, share)}},
               ally.minfo().uid(), {rally.from()["x"].integer(), rally.from()["y"].integer()});
}

// Returns the lords who have no army out. The player isn't among them, because players decide for
// themselves.
std::vector<Member> idle(const Fn<bool(const Member&)>& isMeant) {
  std::set<long long> busy{ownUid()};
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    busy.insert(MarchQueue(e.value).uid());
  std::vector<Member> found;
  for (const Member& lord : module<realmWorld>().lords())
    if (!busy.contains(lord.minfo().uid()) && isMeant(lord)) found.push_back(lord);
  return found;
}

int countOf(const Fn<bool(const MarchQueue&)>& isMeant) {
  int count = 0;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    count += isMeant(e.value);
  return count;
}

// Returns the bosses to which no army is marching yet.
std::vector<MapObject> freeBosses() {
  std::vector<MapObject> bosses;
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypeBoss &&
        !countOf([&](const MarchQueue& m) { return m.isHeadingFor(object.x(), object.y()); }))
      bosses.push_back(object);
  return bosses;
}

// Returns the members whose rank allows them to begin rallies.
std::vector<Member> leadersAmong(std::vector<Member> allies) {
  std::erase_if(allies, [](const Member& ally) {
    return !mayRank(ally.minfo().rank(), gAPermission::LAUNCH_WAR);
  });
  return allies;
}

void gather(long long aid, double now) {
  constexpr double kOdds = 1.5;  // times the boss's guards, so that no rally is defeated
  std::vector<Member> allies = idle([=](const Member& lord) { return lord.minfo().aid() == aid; });
  std::vector<Member> leaders;
  std::vector<MapObject> bosses = freeBosses();
  MapObject boss;
  double soldiers = 0;
  while (leaders.empty() && !bosses.empty()) {
    boss = take(bosses);
    soldiers = kOdds * guards::countOf(boss);
    leaders = leadersAmong(allies);
    std::erase_if(leaders, [=](const Member& ally) { return soldiersOf(ally) < soldiers; });
  }
  if (leaders.empty()) return;
  const Member leader = take(leaders);
  std::erase_if(allies,
                [&](const Member& ally) { return ally.minfo().uid() == leader.minfo().uid(); });
  const MarchQueue rally = marches::add(Table{{"queueType", moveLineTypeMassBoss},
                                              {"status", moveLineStatusTypeRally},
                                              {"statusEndTime", now + kGathering},
                                              {"moveTime", kWayToBoss},
                                              {"from", armyOf(leader, kAnyNumber, soldiers)}},
                                        leader.minfo().uid(), {boss.x(), boss.y()});
  for (int i = 1; i <= kJoining && !allies.empty(); ++i)
    join(rally, take(allies), kWayOfAllies * i, now);
  records("marches")["invitations"].table().push(
      Table{{"massId", rally.id()}, {"time", now + kUntilCall}});
}

// Returns the members whom the player has called to the rally, and who aren't in it yet.
std::vector<Member> calledTo(const MarchQueue& rally, const List<MarchQueue>& members) {
  const Table uids = rally.data()["called"].table();
  const auto isIn = [&](const Member& lord) {
    for (const MarchQueue& member : members)
      if (member.uid() == lord.minfo().uid()) return true;
    return false;
  };
  std::vector<Member> found;
  for (const Member& lord : module<realmWorld>().lords())
    if (placeOfId(uids, lord.minfo().uid()) && rally.isFromAlliance(lord.minfo().aid()) &&
        !isIn(lord))
      found.push_back(lord);
  return found;
}

// Sends one ally to the player's rally. Members whom the player has called come first, and may fill
// it.
void sendCompanion(const MarchQueue& rally, long long aid, double now) {
  if (rally.statusEndTime() - now < kWayOfAllies / 2) return;
  const List<MarchQueue> members = module<KingdomMapCell>().getMassQueuesAttackQueues(rally);
  std::vector<Member> allies = calledTo(rally, members);
  const int places = allies.empty() ? 1 + kJoining : gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT;
  const Table sentHome = rally.data()["sentHome"].table();
  if (allies.empty())
    allies = idle([&](const Member& lord) {
      return lord.minfo().aid() == aid && !placeOfId(sentHome, lord.minfo().uid());
    });
  if (members.size() >= places || allies.empty()) return;
  join(rally, take(allies), std::min(kWayOfAllies, std::floor((rally.statusEndTime() - now) / 2)),
       now);
}

// Allies come to the player's rallies, one a minute while there is room.
void joinPlayer(double now) {
  const long long aid = module<realmWorld>().own().minfo().aid();
  if (!aid) return;
  for (const MarchQueue& rally : module<KingdomMapCell>().ownMarches()) {
    if (rally.status() != moveLineStatusTypeRally) continue;
    Table data = rally.data();
    const double since = rally.statusStartTime() - kJoinPause / 2;  // the first ally comes sooner
    const double asked = std::max(data["askedTime"].num(since), now - kLongestRally);
    for (double next = asked + kJoinPause; next <= now; next += kJoinPause) {
      data.set("askedTime", next);
      sendCompanion(rally, aid, next);
    }
  }
}

// Allies also join while the player is away, before the rally sets out.
const FeatureEntry<MarchSeason> companions({&joinPlayer});

// ---- allies defend the player

// Nobody attacks the player's city while it has a peace shield or is on a battlefield.
bool isOutOfReach() { return module<kingdomMapCtrl>().reqIsSafe() || worldMapDefine::isInWar(); }

// Whether lords or raiders are on their way to attack the player's city.
bool isPlayerAttacked(double now) {
  const WatchTowerQueueMgr& tower = module<KingdomMapCell>().localWatchTowerQueueMgr;
  for (const Table::Entry& e : tower.getRomanWatchTowerQueue())
    if (MarchQueue(e.value).statusEndTime() > now) return true;
  return countOf([&](const MarchQueue& march) {
    return march.to()["uid"] == ownUid() && march.status() == moveLineStatusTypeMoving &&
           march.queueType() != moveLineTypeScout && tower.judgeCouldWarning(march);
  });
}

// If the player's city is about to be attacked, sends an ally to defend it. At most `kDefenders`
// come, and only as many soldiers as the player's embassy has room for.
void defendPlayer(long long aid, double now) {
  constexpr int kDefenders = 3;
  constexpr double kTheirTime = 4 * 3600;
  if (!isPlayerAttacked(now) || isOutOfReach()) return;
  double room = buildLogic::getEmbassyReinforcements().total;
  const double share = room / kDefenders;
  const int helpers = countOf([&](const MarchQueue& march) {
    const bool isHelp = march.queueType() == moveLineTypeArmyHelp && march.to()["uid"] == ownUid();
    if (isHelp) room -= march.totalNum();
    return isHelp && march.data()["workTime"].num() > 0;  // other helpers stay for good
  });
  std::vector<Member> allies = idle([=](const Member& lord) { return lord.minfo().aid() == aid; });
  if (helpers >= kDefenders || room < kFewest || allies.empty()) return;
  const Member ally = take(allies);
  marches::add(Table{{"queueType", moveLineTypeArmyHelp},
                     {"status", moveLineStatusTypeMoving},
                     {"statusEndTime", now + kWayOfDefenders},
                     {"moveTime", kWayOfDefenders},
                     {"from", armyOf(ally, room, share)},
                     {"data", Table{{"workTime", kTheirTime}}}},
               ally.minfo().uid(), playerCity().getCurCityPos());
}

// ---- allies build

struct Site {
  int queueType;
  CityTile place;
};

// Returns the sites that wait for soldiers. Buildings that enemies are tearing down are left to the
// player.
std::vector<Site> sites() {
  std::vector<Site> found;
  for (const Value& building : module<allianceTerritoryAPI>().getBurningBuildingList().values())
    if (building["state"] != gAllianceBuildingWorldState::dismantle)
      found.push_back({moveLineTypeGuardAllianceBuild,
                       {building["pos"]["x"].integer(), building["pos"]["y"].integer()}});
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList())
    if (mine.isPlaced() && mine.status() == gAllianceBuildingStatus::BUILD)
      found.push_back({moveLineTypeSuperResource, mine.getPos()});
  for (const RoseGarden& garden : module<allianceRoseGardenCtrl>().getPlaced())
    if (garden.isBuilding() && allianceRoseGardenCtrl::isOpen())
      found.push_back({moveLineTypeRoseGarden, garden.getPos()});
  return found;
}

// Sends up to `kBuilders` allies, if they are free and there is room for them.
void sendSome(std::vector<Member>& allies, const Site& site, double now) {
  constexpr int kBuilders = 3;
  constexpr double kTheirTime = 4 * 3600;
  const auto guarded = site.queueType == moveLineTypeGuardAllianceBuild
                           ? module<realmMap>().at(site.place.x, site.place.y)
                           : std::nullopt;
  const int most = guarded ? std::min(kBuilders, garrisonPlaces::freeAt(guarded->id())) : kBuilders;
  for (int i = 1; i <= most && !allies.empty(); ++i) {
    const Member ally = take(allies);
    marches::add(Table{{"queueType", site.queueType},
                       {"status", moveLineStatusTypeMoving},
                       {"statusEndTime", now + kWayOfAllies * i},
                       {"moveTime", kWayOfAllies},
                       {"from", armyOf(ally)},
                       {"data", Table{{"workTime", kTheirTime}}}},
                 ally.minfo().uid(), site.place);
  }
}

// Allies also build while the player is away.
const FeatureEntry<MarchSeason> builders({[](double now) {
  const long long aid = module<realmWorld>().own().minfo().aid();
  if (!aid || std::fmod(now, MarchSeason::kPause) != 0) return;
  std::vector<Member> allies = idle([=](const Member& lord) { return lord.minfo().aid() == aid; });
  for (const Site& site : sites()) {
    const bool isHelped = countOf([&](const MarchQueue& march) {
      return march.uid() != ownUid() && march.isHeadingFor(site.place.x, site.place.y);
    });
    if (!isHelped) sendSome(allies, site, now);
  }
}});

// Sends allies to the building to which the player calls them.
const Rule called(allianceHelp::callAllies, [](int buildingId, int recordId) -> Answer {
  const long long aid = module<realmWorld>().own().minfo().aid();
  std::vector<Member> allies = idle([=](const Member& lord) { return lord.minfo().aid() == aid; });
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings())
    if (building.id() == recordId && building.isPlaced()) {
      const CityTile at = building.getPos();
      const bool isBuilt = building.buildingState() == gAllianceBuildingWorldState::complete;
      sendSome(allies, {moveLineTypeGuardAllianceBuild, at}, serviceFunctions::systemTime());
      tellAllies(ownUid(), {{"chatSysMsgType", gChatSysMsgType::alliance_building_ask_for_help},
                            {"text", isBuilt ? "chat_help_guards" : "chat_help_building"},
                            {"values", Table{{"bid", buildingId}, {"x", at.x}, {"y", at.y}}}});
    }
  return {"MESSAGE_ALLIANCE_REQ_HELP", {{"bid", buildingId}, {"id", recordId}}};
});

// ---- enemies

void raid(long long aid, double now) {
  std::vector<Member> raiders = raiders::idle(aid);
  std::vector<Member> victims = idle([=](const Member& lord) { return lord.minfo().aid() == aid; });
  if (raiders.empty() || victims.empty()) return;
  const auto city = module<realmMap>().city(take(victims).minfo().uid());
  if (!city) return;  // the city may be missing in a damaged saved game
  raiders::send(take(raiders), moveLineTypeAttackLord, {city->x(), city->y()}, now);
}

void storm(long long aid, double now) {
  std::vector<Member> raiders = raiders::idle(aid);
  std::vector<CityTile> standing;
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings())
    if (building.buildingState() == gAllianceBuildingWorldState::complete)
      standing.push_back(building.getPos());
  if (raiders.empty() || standing.empty()) return;
  const bool isJoint = Random::whole(0, 1) == 1;
  raiders::send(take(raiders),
                isJoint ? moveLineTypeMassAllianceBuild : moveLineTypeAttackAllianceBuild,
                take(standing), now);
}

// ---- attacks on the player's city

// A lord who isn't stronger than the player sends a scout. Beginners are left alone.
void spyOut(double now) {
  const Member own = module<realmWorld>().own();
  if (playerCity().getCastleLv() <= CASTLE_LV5_LIMITED || isOutOfReach()) return;
  std::vector<Member> lords = raiders::idle(own.minfo().aid());
  std::erase_if(lords,
                [&](const Member& lord) { return lord.uinfo().totalFc() > own.uinfo().totalFc(); });
  if (!lords.empty())
    raiders::send(take(lords), moveLineTypeScout, playerCity().getCurCityPos(), now);
}

// Whether there is enough to plunder. What the depot protects doesn't count.
bool hasPrey() {
  constexpr double kWorthTheWay = 1000;
  return playerCity().getNormalRes(gIDDef::FOOD) + playerCity().getNormalRes(gIDDef::WOOD) >=
         kWorthTheWay;
}

// After a scout has seen the city and what can be taken there, an army follows.
void followReport(MarchQueue scout) {
  const auto lord = module<realmWorld>().lord(scout.uid());
  const long long aid = module<realmWorld>().own().minfo().aid();
  if (scout.to()["uid"] != ownUid() || !lord || (aid && lord->minfo().aid() == aid) ||
      module<allianceRelationCtrl>().isAlly(lord->minfo().aid()) || isOutOfReach() ||
      module<buffCtrl>().queryCityBuff(gBuffEffect::ANTI_SCOUT) || !hasPrey())
    return;
  const double now = scout.statusEndTime();
  raiders::send(*lord, moveLineTypeAttackLord, playerCity().getCurCityPos(), now);
  if (aid) defendPlayer(aid, now);  // also while the player is away
}
const FeatureEntry<MarchEnd> scouts({moveLineTypeScout, &followReport});

// An active player is scouted about once a day. During an absence, scouts become rarer: they come
// after a day, after three, and after a week. Each comes at its own time, even while the player is
// away.
const FeatureEntry<MarchSeason> spies({[](double time) {
  constexpr int kShortestPeace = 20 * 3600, kLongestPeace = 28 * 3600;
  Table marches = records("marches");
  if (marches["nextSpy"].num() > time) return;
  marches.set("nextSpy", time + Random::whole(kShortestPeace, kLongestPeace) + awaySince(time));
  spyOut(time);
}});

const FeatureEntry<Clockwork> others({[](double before, double now) {
  const long long aid = module<realmWorld>().own().minfo().aid();
  if (!aid) return;
  if (timesBetween(before, now, kRallyPause) && countOf([=](const MarchQueue& march) {
                                                  return march.isFromAlliance(aid) &&
                                                         march.status() == moveLineStatusTypeRally;
                                                }) < kMostRallies)
    gather(aid, now);
  if (timesBetween(before, now, kRaidPause) &&
      countOf([=](const MarchQueue& march) {
        return march.queueType() == moveLineTypeAttackLord && march.getToAid().num() == aid;
      }) < kMostRaids)
    raid(aid, now);
  if (timesBetween(before, now, kJoinPause)) {
    joinPlayer(now);
    defendPlayer(aid, now);
  }
  if (timesBetween(before, now, kStormPause)) storm(aid, now);
}});

// Whether a lord is weaker than most. Raiders bring no friends against such a lord, whom they would
// outnumber by fifty to one.
bool isWeak(const Member& victim) {
  const std::vector<Member> lords = module<realmWorld>().lords();
  const auto stronger = std::ranges::count_if(
      lords, [&](const Member& lord) { return lord.uinfo().totalFc() > victim.uinfo().totalFc(); });
  return stronger > std::ssize(lords) / 2;
}

}  // namespace

std::vector<Member> raiders::idle(long long aid, int farKingdom) {
  const int kingdom = farKingdom ? farKingdom : module<lordInfoCtrl>().getMapSourceKid();
  const allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  return ::idle([&](const Member& lord) {
    const long long from = lord.minfo().aid();
    const auto alliance = module<realmWorld>().alliance(from);
    return alliance && from != aid && alliance->property().sourceKid() == kingdom &&
           (farKingdom || !relations.isAlly(from));
  });
}

void raiders::send(const Member& raider, int queueType, CityTile target, double now,
                   const std::string& farTarget) {
  constexpr int kFriends = 2;
  constexpr int kWithFriends = 4;  // on average, friends join one raid in `kWithFriends`
  constexpr double kHour = 3600;
  const bool isRaid = queueType == moveLineTypeAttackLord;
  // A player who is away can neither call armies home nor raise a shield, so friends don't join
  // then.
  const bool isFight = awaySince(now) < kHour && !isWeak(module<realmWorld>().own());
  const int friends = isFight && Random::whole(1, kWithFriends) == 1 ? kFriends : 0;
  const Table army = isRaid ? Table{{"army", garrisons::forRaid(raider, friends)}} : armyOf(raider);
  marches::add(Table{{"queueType", queueType},
                     {"status", moveLineStatusTypeMoving},
                     {"statusEndTime", now + kWay},
                     {"moveTime", kWay},
                     {"to", marches::farTarget(farTarget)},
                     {"from", queueType == moveLineTypeScout ? Table() : army}},
               raider.minfo().uid(), target);
}
