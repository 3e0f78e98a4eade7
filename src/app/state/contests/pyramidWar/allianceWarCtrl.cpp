#include "app/state/contests/pyramidWar/allianceWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(allianceWarCtrl);
MODULE_OPERATION(allianceWarCtrl, getBuildings);
MODULE_OPERATION(allianceWarCtrl, getStatusTime);
MODULE_OPERATION(allianceWarCtrl, leave);

namespace {

constexpr int kCamps[] = {gAllianceWarCampType::red, gAllianceWarCampType::blue};
constexpr double kWayHome = 5;    // seconds after the end
constexpr int kMatchTimes = 100;  // more than there are
constexpr int kRow = 5, kCitySpace = 5;

double pointsOf(const Member& fighter) { return WarTeam::pointsOf(fighter); }
int mostFighters(bool isPostSeason) {
  return isPostSeason ? gPyramidWarCsMaxMemberCount : APPOINT_MAX;
}

std::string keyOf(int camp) { return std::to_string(camp); }
// {camps, buildings, cheerWinAid}, the battles by kingdom as `wars`, and of the player his last
// `result`, his `home` and when he goes there.
Table fields() { return records("allianceWar"); }

}  // namespace

struct allianceWarCtrl::War : Record {
  RECORD(War)
  FIELD(int, kingdomId)
  FIELD(int, number)
  FIELD(double, beginTime)
  FIELD(double, endTime)
  FIELD(bool, isPostSeason)
  FIELD(Table, aids)  // by camp
  bool hasBegun() const { return serviceFunctions::systemTime() >= beginTime(); }
};

std::optional<WarCamp> KingdomWar::camp(int type) const {
  const Value camp = warCampData().byId(type);
  return camp.isTable() ? std::optional<WarCamp>(camp) : std::nullopt;
}

// ---- the battle of a kingdom

std::optional<allianceWarCtrl::War> allianceWarCtrl::war(const Value& kingdomId) const {
  const Value found = fields()["wars"].table().byId(kingdomId);
  return found.isTable() ? std::optional<War>(found) : std::nullopt;
}

KingdomWar allianceWarCtrl::getWarData(const Value& kingdomId) const {
  const auto found = war(kingdomId);
  if (!found) return Table();
  const bool hasBegun = found->hasBegun();
  Table camps;
  for (int camp : kCamps) {
    const std::vector<Member> members = fighters(kingdomId, camp);
    int count = int(members.size());
    double points = 0;
    for (const Member& member : members) points += std::ceil(pointsOf(member));
    // Nobody knows the members of a far alliance.
    if (const auto team = module<pyramidTeams>().find(found->aids()[camp]); team && !count) {
      count = team->fighters(mostFighters(found->isPostSeason())).count;
      points = team->points(mostFighters(found->isPostSeason()));
    }
    camps.set(keyOf(camp), Table{{"number", found->number()},
                                 {"aid", found->aids()[camp]},
                                 {"points", hasBegun ? points : 0},
                                 {"memberNum", count}});
  }
  return Table{
      {"warStatus", hasBegun ? gKingdomWarStatusType::inWar : gKingdomWarStatusType::notInWar},
      {"warMaxTime", found->endTime() - found->beginTime()},
      {"warCampData", camps}};
}

Table allianceWarCtrl::getAllianceWarCampData(const Value& kingdomId) const {
  return getWarData(kingdomId).warCampData();
}

// An alliance sends its strongest; the player is among them when he has gone there.
std::vector<Member> allianceWarCtrl::fighters(const Value& kingdomId, int camp) const {
  realmWorld& world = module<realmWorld>();
  const auto found = war(kingdomId);
  const auto alliance = found ? world.alliance(found->aids()[camp]) : std::nullopt;
  if (!alliance) return {};
  std::vector<Member> members = world.members(*alliance);
  std::erase_if(members, [](const Member& member) {
    return member.uinfo().cityLevel() < APPOINT_MEM_CITYLV_MIN;
  });
  const long long own = isInside(kingdomId) ? world.own().minfo().uid() : 0;
  std::ranges::stable_sort(members, [own](const Member& a, const Member& b) {
    const bool isFirstOwn = a.minfo().uid() == own, isSecondOwn = b.minfo().uid() == own;
    return isFirstOwn != isSecondOwn ? isFirstOwn : a.uinfo().totalFc() > b.uinfo().totalFc();
  });
  const int most = mostFighters(found->isPostSeason());
  if (int(members.size()) > most) members.resize(std::size_t(most));
  return members;
}

std::vector<MapObject> allianceWarCtrl::objects(const Value& kingdomId) const {
  std::vector<MapObject> all;
  const auto found = war(kingdomId);
  if (!found) return all;
  auto add = [&](const kingdomMapUtil::SplitId& place, int lv, const Value& uid, const Value& aid) {
    all.push_back(Table{{"id", kingdomMapUtil::joinId(place)},
                        {"x", place.x},
                        {"y", place.y},
                        {"kingdomId", found->kingdomId()},
                        {"objType", place.objType},
                        {"subMapType", place.subMapType},
                        {"objId", place.objId},
                        {"lv", lv},
                        {"uid", uid.num()},
                        {"aid", aid.num()}});
  };
  for (const Value& building : fields()["buildings"].table().values()) {
    const Value id = building["id"];
    add({building["x"].integer(), building["y"].integer(),
         gMapObjTypeDef::mapObjTypeBattlefieldSite, worldMapDefine::getPyramidbuildingType(id),
         (long long)id.num()},
        1, 0, found->aids()[building["allianceWarCamp"].integer()]);
  }
  for (int camp : kCamps) {
    const Value corner = fields()["camps"][keyOf(camp)];
    int place = 0;
    for (const Member& member : fighters(kingdomId, camp)) {
      const int x = corner["x"].integer() + place % kRow * kCitySpace,
                y = corner["y"].integer() + place / kRow * kCitySpace;
      const long long uid = member.minfo().uid();
      add({x, y, gMapObjTypeDef::mapObjTypePlayer, 0, uid}, member.uinfo().cityLevel(), uid,
          member.minfo().aid());
      ++place;
    }
  }
  return all;
}

Request allianceWarCtrl::getPersonalPointsList(const Value& kingdomId, bool withSouth,
                                               bool withNorth) {
  return ask("allianceWarCtrl.getPersonalPointsList", {kingdomId, withSouth, withNorth});
}

// ---- the player's battle

Value allianceWarCtrl::shownKingdom() const {
  if (worldMapDefine::isInPyramid()) return module<lordInfoCtrl>().getCurrentKid();
  return worldMapDefine::currentMapKindomID;
}

bool allianceWarCtrl::isInside(const Value& kingdomId) const {
  return worldMapDefine::isInPyramid() && kingdomId.num() == module<lordInfoCtrl>().getCurrentKid();
}

bool allianceWarCtrl::getIsPyramidPostSeasonBattle() const {
  const auto found = war(shownKingdom());
  return found && found->isPostSeason();
}

Table allianceWarCtrl::getBuildings() const {
  return war(shownKingdom()) ? fields()["buildings"].table() : Table();
}

Value allianceWarCtrl::getIsPyramidPostSeasonCheerWinAid() const { return fields()["cheerWinAid"]; }

double allianceWarCtrl::getStatusTime() const {
  const auto found = war(shownKingdom());
  if (!found) return 0;
  const double next = found->hasBegun() ? found->endTime() : found->beginTime();
  return std::max(0.0, next - serviceFunctions::systemTime());
}

// ---- as a server does

int allianceWarCtrl::openBattle(const Battle& battle) {
  const int kingdom =
      GAME_KINGDOM_ID_ASSIGN::PYRAMID.START + battle.number + battle.match * kMatchTimes;
  if (war(kingdom)) return kingdom;
  const double begin = serviceFunctions::systemTime() + battle.secondsToBegin;
  fields()["wars"].table().setById(kingdom,
                                   Table{{"kingdomId", kingdom},
                                         {"number", battle.number},
                                         {"beginTime", begin},
                                         {"endTime", begin + battle.seconds},
                                         {"isPostSeason", battle.isPostSeason},
                                         {"aids", Table::list({battle.red, battle.blue})}});
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA");
  return kingdom;
}

void allianceWarCtrl::enter(int kingdomId) {
  if (!war(kingdomId) || worldMapDefine::isInPyramid()) return;
  const CityTile home = playerCity().getCurCityPos();
  fields().set("home", Table{{"x", home.x}, {"y", home.y}});
  resetResult();
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, kingdomId);
  const long long own = module<realmWorld>().own().minfo().uid();
  for (const MapObject& object : objects(kingdomId))
    if (object.uid() == own) playerCity().updateCityPos({object.x(), object.y()});
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA");
}

void allianceWarCtrl::leave() {
  if (!worldMapDefine::isInPyramid()) return;
  fields().set("homeTime", {});
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM);
  const Table home = fields()["home"].table();
  if (!home.isEmpty()) playerCity().updateCityPos({home["x"].integer(), home["y"].integer()});
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA");
}

void allianceWarCtrl::finish(int kingdomId) {
  const auto found = war(kingdomId);
  if (!found) return;
  if (isInside(kingdomId)) {
    const Member own = module<realmWorld>().own();
    double ours = 0, theirs = 0;
    for (const Table::Entry& e : getAllianceWarCampData(kingdomId)) {
      const WarCamp camp = e.value;
      (camp.aid() == own.minfo().aid() ? ours : theirs) += camp.points();
    }
    const bool isWin = ours > theirs;
    const double points = found->hasBegun() ? std::floor(pointsOf(own)) : 0;
    const Table reward = allianceWarltCtrl::rewardFor(
        isWin ? gPersonalRewardType::WIN : gPersonalRewardType::LOSE,
        found->isPostSeason() ? gSeasonType::POST_SEASON : gSeasonType::REGULAR_SEASON, points);
    playerGoods::gainList(reward);
    if (found->isPostSeason()) {
      Table season = records("pyramidPostSeason");
      season.set("points", season["points"].num() + points);
      announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_POINT_CHANGED");
    }
    fields().set(
        "result",
        Table{{"isWin", isWin}, {"points", points}, {"rewards", playerGoods::records(reward)}});
    fields().set("homeTime", serviceFunctions::systemTime() + kWayHome);
  }
  fields()["wars"].table().setById(kingdomId, {});
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA");
}

std::optional<WarResult> allianceWarCtrl::getResult() const {
  const Value result = fields()["result"];
  return result.isTable() ? std::optional<WarResult>(result) : std::nullopt;
}

void allianceWarCtrl::resetResult() { fields().set("result", {}); }
