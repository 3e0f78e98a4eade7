// Strongholds, the palace with its batteries, and famous cities: armies fight for them, and the
// winners stay to hold the place for their alliance.
#include <vector>

#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/allianceWorks/strongholds.h"
#include "app/realm/base/rule.h"
#include "app/realm/battles/battleNews.h"
#include "app/realm/battles/marchFights.h"
#include "app/realm/battles/ownBattles.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/realm/world/raiders.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/placeNames.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/guards.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

using namespace gMapMoveLineServerType;
using namespace gMapObjTypeDef;

namespace {

// Strongholds and famous cities can be taken only while they are at war, and places in another
// kingdom only during the war with that kingdom.
bool isOpen(const MapObject& place, double time) {
  if (kingdomMapUtil::gSplitId(place.id()).kingdom)
    return module<conquestWarCtrl>().isFoughtIn(place.kingdomId());
  const Value state = place.table["build"];
  if (place.objType() == mapTypeNeutralBuild)
    return state["state"] == gNeutralBuildState::war && state["stateEndTime"].num() >= time;
  return place.objType() != mapTypeFamousCity || module<famousCityCtrl>().isAtWar();
}

// Whether the army belongs to the place's holders, and is there or on its way.
bool isAt(const MarchQueue& march, const MapObject& place) {
  return !march.isReturning() && march.getToId() == place.id() && march.isFromAlliance(place.aid());
}

List<MarchQueue> holdersOf(const MapObject& place) {
  List<MarchQueue> holders;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (const MarchQueue march = e.value; march.isWorking() && isAt(march, place))
      holders.push(march);
  return holders;
}

bool isWon(const List<MarchQueue>& attackers, const MapObject& place) {
  const List<Mail> mails = module<mailMgr>().getMails();
  const int before = mails.size();
  const List<MarchQueue> holders = holdersOf(place);
  const Table info{{"told", marchFights::toldOf(attackers[1].to())},
                   {"picture", placePicture(place.objType(), place.objId(), place.subMapType())}};
  Fighter garrison = marchFights::together(info, guards::ofPlace(place), holders);
  garrison.isInCity(true);
  const bool isWon = marchFights::isTaken(attackers, garrison, holders);
  if (mails.size() == before) return isWon;
  const Mail report = mails[mails.size()];  // read first, as listeners may add mails
  for (const OwnBattle* listener : FeatureEntry<OwnBattle>::all())
    listener->fought(attackers[1].to(), report);
  return isWon;
}

// Sends home the garrison of a lost place, and the armies on their way to join it. Armies that
// attack or belong to a rally keep marching.
void sendHome(const MapObject& place, double at) {
  std::vector<MarchQueue> leaving;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches) {
    const MarchQueue march = e.value;
    const bool isAttacking = marchKind::isAttack(march.queueType()) || march.massId();
    if (isAt(march, place) && (march.isWorking() || !isAttacking)) leaving.push_back(march);
  }
  for (const MarchQueue& march : leaving) {
    if (!march.isWorking())
      marchFights::tellTooLate(module<KingdomMapCell>().getMassQueuesAttackQueues(march));
    marches::turnBack(march, at);
  }
}

void takeAtHome(const MapObject& place, long long aid) {
  for (const Value& row : records("mapObjects")["objects"].table().values())
    if (row["x"] == place.x() && row["y"] == place.y()) row.table().set("aid", aid);
  module<realmMap>().load();
  countLand();
  push("MESSAGE_ALLIANCE_BUILDING_CHANGE",
       {{"bid", place.objId()}, {"id", place.objId()}, {"notifyType", "taken"}});
}

void take(const MapObject& place, long long aid) {
  if (kingdomMapUtil::gSplitId(place.id()).kingdom) {
    Table holders = records("mapObjects")["farHolders"].table();
    holders.set(place.id(), aid);
    records("mapObjects").set("farHolders", holders);
  } else {
    takeAtHome(place, aid);
  }
  MapObject taken = place.table.copy();
  taken.aid(aid);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", {{"data", Table::list({taken})}});
}

// After a rally each army holds the place on its own: if one is called home, the others stay.
// Allies stay only for an hour, the length of a war for a stronghold, so that they can join the
// next rally.
void settle(const List<MarchQueue>& all) {
  constexpr double kTheirTime = 3600;
  const long long ownAid = module<realmWorld>().own().minfo().aid();
  for (MarchQueue one : all) {
    if (one.uid() != ownUid() && one.isFromAlliance(ownAid)) one.data().set("workTime", kTheirTime);
    if (!one.massId()) continue;
    one.massId(0);
    one.queueType(moveLineTypeGuardAllianceBuild);
  }
}

// Handles an army's arrival. The army fights for the place, or joins the garrison if its alliance
// already holds the place. An army that can't stay goes home.
void besiege(MarchQueue march) {
  const List<MarchQueue> all = module<KingdomMapCell>().getMassQueuesAttackQueues(march);
  const double now = march.statusEndTime();
  const auto place = module<realmMap>().object(march.to()["id"]);
  const auto lord = module<realmWorld>().lord(march.uid());
  const long long aid = lord ? lord->minfo().aid() : 0;
  if (place && aid && place->aid() == aid) return settle(all);
  if (!place || !lord || !isOpen(*place, now) || marchFights::spares(march, place->aid())) {
    marchFights::tellTooLate(all);
    return marches::turnBack(march, now);
  }
  const bool hasWon = isWon(all, *place);
  battleNews::tellSiege(march, *lord, module<realmWorld>().alliance(place->aid()), hasWon);
  if (!hasWon || !aid) return marches::turnBack(march, now);
  sendHome(*place, now);
  take(*place, aid);
  settle(all);
  for (const MarchQueue& one : all)
    if (one.totalNum() < 1) marches::turnBack(one, now);
}

const FeatureEntry<MarchEnd> palace({moveLineTypeOccupy, &besiege});
const FeatureEntry<MarchEnd> palaceTogether({moveLineTypeOccupyMass, &besiege});
const FeatureEntry<MarchEnd> stronghold({moveLineTypeAtkNeutralBuild, &besiege});
const FeatureEntry<MarchEnd> strongholdTogether({moveLineTypeMassNeutralBuild, &besiege});
const FeatureEntry<MarchEnd> city({moveLineTypeAttackFamousCity, &besiege});
const FeatureEntry<MarchEnd> cityTogether({moveLineTypeMassFamousCity, &besiege});

// After an absence, the wars for strongholds advance to each army's arrival before it is handled.
const FeatureEntry<MarchSeason> season({&advanceStrongholds});
const FeatureEntry<Clockwork> wars({[](double before, double now) {
  constexpr double kMinute = 60;
  if (!timesBetween(before, now, kMinute)) return;
  marches::advance(now);
  advanceStrongholds(now);
}});

// ---- attacks on places that the alliance holds

int attackOn(int objType, bool isJoint) {
  switch (objType) {
    case mapTypeNeutralBuild:
      return isJoint ? moveLineTypeMassNeutralBuild : moveLineTypeAtkNeutralBuild;
    case mapTypeFamousCity:
      return isJoint ? moveLineTypeMassFamousCity : moveLineTypeAttackFamousCity;
    default:
      return isJoint ? moveLineTypeOccupyMass : moveLineTypeOccupy;
  }
}

std::vector<MapObject> heldBy(long long aid) {
  std::vector<MapObject> held;
  for (const Value& row : records("mapObjects")["objects"].table().values())
    if (row["aid"] == aid && row["type"] != mapObjTypeAllianceBuild)
      if (const auto place = module<realmMap>().at(row["x"].integer(), row["y"].integer()))
        held.push_back(*place);
  for (const Table::Entry& e : records("mapObjects")["farHolders"].table())
    if (const auto place = module<realmMap>().object(e.key.text()); place && e.value == aid)
      held.push_back(*place);
  return held;
}

// Enemies attack what the alliance holds. The wars for strongholds and between kingdoms are short,
// so these places are attacked more than once an hour. Other places are attacked a few times a day.
const FeatureEntry<Clockwork> enemies({[](double before, double now) {
  constexpr double kPause = 1200;
  constexpr int kInShortWar = 2, kElsewhere = 18;  // on average, one attack in that many pauses
  const long long aid = module<realmWorld>().own().minfo().aid();
  if (!aid || !timesBetween(before, now, kPause)) return;
  for (const MapObject& place : heldBy(aid)) {
    const int far = kingdomMapUtil::gSplitId(place.id()).kingdom;
    const bool isShort = far || place.objType() == mapTypeNeutralBuild;
    if (!isOpen(place, now + raiders::kWay) ||
        Random::whole(1, isShort ? kInShortWar : kElsewhere) > 1)
      continue;
    const std::vector<Member> lords = raiders::idle(aid, far);
    if (lords.empty()) continue;
    raiders::send(lords[std::size_t(Random::whole(0, (long long)lords.size() - 1))],
                  attackOn(place.objType(), Random::whole(0, 1) == 1), {place.x(), place.y()}, now,
                  far ? place.id() : "");
  }
}});

}  // namespace
