// Moves cities on the map: the player's with items, and those of allies whom the player has
// invited.

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/strongholds.h"
#include "app/realm/base/rule.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/marchNews.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

namespace {

std::optional<CityTile> freeNear(CityTile place, int farthest = freeGround::kFarthest) {
  return freeGround::near(place, gCitySize, farthest);
}

// Redirects the raiders of the alliance's event to the player's new home.
void leadRaidersTo(CityTile home) {
  const KingdomMapCell& map = module<KingdomMapCell>();
  for (const Table::Entry& e : map.localWatchTowerQueueMgr.getRomanWatchTowerQueue()) {
    const MarchQueue before = e.value.table().copy();
    marchNews::raidersTurned(before, map.complete(e.value, 0, home));
  }
}

// Moves the player's city. That isn't possible while any army is out, because it would lose its way
// home.
std::string_view moveTo(std::optional<CityTile> tile) {
  if (worldMapDefine::isInWar()) return gErrDef::Err_CONDITION_NOT_REACH;
  if (module<KingdomMapCell>().ownMarches().size()) return "train_promote_recall";
  if (!tile || !freeGround::isFree(*tile, gCitySize, module<realmMap>().objects()))
    return "map_taken";
  marches::turnBackFrom(playerCity().getCurCityPos(), serviceFunctions::systemTime());
  playerCity().updateCityPos(*tile);
  leadRaidersTo(*tile);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
  push("MESSAGE_LORDINFO_UPDATE_BASE");
  return gErrDef::Err_None;
}

// Moves the city near a random field, where there is free land.
std::string_view moveAnywhere(ItemId, double, const Value&) {
  std::vector<MapObject> fields = module<realmMap>().objects();
  std::erase_if(fields, [](const MapObject& object) {
    return object.objType() != gMapObjTypeDef::mapObjTypeResource;
  });
  if (fields.empty()) return gErrDef::Err_CONDITION_NOT_REACH;
  const MapObject field = fields[std::size_t(Random::whole(0, (long long)fields.size() - 1))];
  return moveTo(freeNear({field.x(), field.y()}));
}

// Returns the place around which the alliance lives: its palace, or else its leader's city.
std::optional<CityTile> placeOfAlliance() {
  if (const auto palace = module<allianceTerritoryAPI>().getAlliancePlacePos()) return palace;
  return module<allianceMgr>().isLeader() ? std::nullopt : module<allianceMgr>().getLeaderPos();
}

int distance(CityTile a, CityTile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

// Moves the city to the chosen tile, or near the alliance. One of the items only leads to the
// alliance.
std::string_view moveByChoice(ItemId itemId, double, const Value& tile) {
  if (tile.isTable()) {
    const CityTile chosen{tile["x"].integer(), tile["y"].integer()};
    return itemId.num() == gMoveToAllianceItem && !isOnLand(chosen) ? "map_foreign"
                                                                    : moveTo(chosen);
  }
  if (!ownMember().minfo().aid()) return gErrDef::Err_NO_JOIN_ALLIANCE;
  const auto place = placeOfAlliance();
  if (!place) return "alliance_lives_here";
  if (distance(playerCity().getCurCityPos(), *place) <= freeGround::kFarthest)
    return "alliance_neighbour";
  return moveTo(freeNear(*place));
}

const FeatureEntry<ItemEffect> random({gItemEffectDef::RANDOM_MOVE_CITY, &moveAnywhere});
const FeatureEntry<ItemEffect> chosen({gItemEffectDef::HIGH_MOVE_CITY, &moveByChoice});

// ---- allies who were invited to move

constexpr double kPacking = 600;

struct Mover : Record {
  RECORD(Mover)
  FIELD(long long, uid)
  FIELD(double, due)
  FIELD(Table, to)  // the tile that the player named, or nothing
};

List<Mover> movers() {
  Table all = records("alliances");
  if (!all.has("movers")) all.set("movers", Table());
  return all["movers"];
}

std::optional<Member> ally(PlayerId uid) {
  auto lord = module<realmWorld>().lord(uid);
  const long long own = ownMember().minfo().aid();
  return own && lord && lord->minfo().aid() == own && uid != ownMember().minfo().uid()
             ? lord
             : std::nullopt;
}

std::vector<MarchQueue> armiesOf(long long uid) {
  std::vector<MarchQueue> armies;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (const MarchQueue march = e.value; march.uid() == uid) armies.push_back(march);
  return armies;
}

CityTile homeOf(const Member& member) {
  const Table info = member.uinfo().table;
  return {info["x"].integer(), info["y"].integer()};
}

// Returns the place to which allies move: the palace, or else the leader's city.
CityTile meetingPlace() { return placeOfAlliance().value_or(playerCity().getCurCityPos()); }

int distanceToAllies(CityTile home) { return distance(home, meetingPlace()); }

// Returns the named tile if it is free. Without one, returns a free tile as close to the allies as
// possible; nothing if the city is already near them.
std::optional<CityTile> newHome(CityTile home, const Table& named) {
  if (!named.isEmpty()) return freeNear({named["x"].integer(), named["y"].integer()}, 0);
  const int distance = distanceToAllies(home);
  for (int farthest = freeGround::kFarthest; farthest < distance; farthest *= 2)
    if (const auto tile = freeNear(meetingPlace(), farthest)) return tile;
  return {};
}

void moveAlly(const Member& member, const Table& named, double now) {
  const CityTile home = homeOf(member);
  const auto tile = newHome(home, named);
  if (!tile) return;
  marches::turnBackFrom(home, now);
  const Table place{{"x", tile->x}, {"y", tile->y}};
  member.uinfo().table.merge(place);
  for (const MarchQueue& army : armiesOf(member.minfo().uid())) army.from().merge(place);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
  pushMemberUpdate();
}

const Rule inviteCity(allianceMgr::reqInviteMoveCity,
                      [](PlayerId uid, const Table& to, int) -> Answer {
                        const auto member = ally(uid);
                        if (!member || !mayOwn(gAPermission::INVITE_MOVE_CITY))
                          return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                        if (to.isEmpty() &&
                            distanceToAllies(homeOf(*member)) <= freeGround::kFarthest)
                          return refusal("alliance_neighbour");
                        const double due = serviceFunctions::systemTime() + kPacking;
                        movers().push(Table{{"uid", uid}, {"due", due}, {"to", to.copy()}});
                        return {};
                      });

// Moves the invited allies some time later, as soon as all of their armies on the map are at work.
// These armies will return to the new place.
const FeatureEntry<Clockwork> moves({[](double, double now) {
  if (worldMapDefine::isInWar()) return;  // the map doesn't know the place of the player's city
  List<Mover> all = movers();
  for (int i = 1; i <= all.size();) {
    const Mover next = all[i];
    if (next.due() > now || !std::ranges::all_of(armiesOf(next.uid()), &MarchQueue::isWorking)) {
      ++i;
      continue;
    }
    all.table.remove(i);
    if (const auto member = ally(next.uid())) moveAlly(*member, next.to(), now);
  }
}});

}  // namespace
