/*
 * Presents the battles of the pyramid war from two sets of records: the battles by kingdom, and
 * one ground plan of camps and buildings that they all share. `battlefield` finds a kingdom's
 * battle and `fighters` picks who stands in each camp; `getWarData` turns that choice into scores,
 * and `objects` turns it into cities on the map. Scores aren't stored but follow from the fighters
 * and the time that has passed. Functions about the battle on screen start from `shownKingdom`,
 * and a kingdom without a battle gives empty results.
 */
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/featureEntry.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(allianceWarCtrl);
MODULE_OPERATION(allianceWarCtrl, getBuildings);
MODULE_OPERATION(allianceWarCtrl, getStatusTime);

namespace {

constexpr int kCamps[] = {gAllianceWarCampType::red, gAllianceWarCampType::blue};
// The kingdom ids of battlefields at the same match time are this far apart. There are fewer match
// times than this, so no two ids are equal.
constexpr int kMatchTimes = 100;
constexpr int kRow = 5, kCitySpace = 5;

int mostFighters(bool isPostSeason) {
  return isPostSeason ? gPyramidWarCsMaxMemberCount : APPOINT_MAX;
}

const FeatureEntry<FarKingdom> battlefields({[](int kingdom) {
  return module<allianceWarCtrl>().objects(kingdom);
}});

std::string keyOf(int camp) { return std::to_string(camp); }
// {cheerWinAid, wars, talents, result, home, homeTime}: the battles by kingdom, and the player's
// talents, last result, city position at home and time of return.
Table fields() { return records("allianceWar"); }
// {camps, buildings}, the same in all battles. They are kept apart from the battles so that saved
// games follow changes to `battlefield.json`.
Table ground() { return records("battlefield"); }

// What the buildings that the player's alliance holds on the battlefield add to a
// gAllianceWarBuildingActionType, as a fraction.
double helpOfBuildings(int actionType) {
  const auto battle = module<allianceWarCtrl>().battlefield(module<lordInfoCtrl>().getCurrentKid());
  const long long own = module<realmWorld>().own().minfo().aid();
  // The help ends when the player leaves the pyramid. A player without an alliance must stop here,
  // since their id of 0 could equal the holder of a camp that has none.
  if (!worldMapDefine::isInPyramid() || !battle || !own) return 0;
  double share = 0;
  for (const Value& building : ground()["buildings"].table().values()) {
    // The ground plan is shared, so a building names only the camp that holds it; the battle says
    // which alliance fights for that camp.
    const Value holder = battle->aids()[building["allianceWarCamp"].integer()];
    const auto gives = allianceWarltCtrl::getAllianceWarBuildingById(building["id"]);
    // A building counts once its occupation is finished. `actionParam` is a percentage, and
    // buildings add up: two that give 5 and 10 make 0.05 + 0.10 = 0.15.
    if (building["finishOccupy"].isTrue() && holder.num() == double(own) &&
        gives.actionType() == actionType)
      share += gives.actionParam() / 100;
  }
  return share;
}

constexpr BonusId kHelp[] = {
    {PlayerBonus::Healing, gAllianceWarBuildingActionType::treatWoundedSpeed},
    {PlayerBonus::March, gAllianceWarBuildingActionType::moveSpeed}};
const FeatureEntry<BonusSource> ofBuildings({[](PlayerBonus bonus) {
  return addedBy(kHelp, bonus, &helpOfBuildings);
}});

}  // namespace

bool Battlefield::hasBegun() const { return serviceFunctions::systemTime() >= beginTime(); }

// The share of the battle that is over, by which `getWarData` scales the points: 0 before the
// start, 0.25 after 15 minutes of an hour, and 1 from the end on. It needs an end later than the
// beginning.
double Battlefield::passed() const {
  const double seconds = serviceFunctions::systemTime() - beginTime();
  return std::clamp(seconds / (endTime() - beginTime()), 0.0, 1.0);
}

// Only `isPlayoff` decides. A postseason battle that isn't a playoff, which `fighters` treats as
// the championship, counts as regular season here.
int Battlefield::rewardSeason() const {
  return isPlayoff() ? gSeasonType::POST_SEASON : gSeasonType::REGULAR_SEASON;
}

std::optional<WarCamp> KingdomWar::camp(int type) const {
  const Value camp = warCampData().byId(type);
  return camp.isTable() ? std::optional<WarCamp>(camp) : std::nullopt;
}

// ---- the battle of a kingdom

std::optional<Battlefield> allianceWarCtrl::battlefield(KingdomId kingdomId) const {
  const Value found = fields()["wars"].table().byId(kingdomId);
  return found.isTable() ? std::optional<Battlefield>(found) : std::nullopt;
}

// Number 3 in match 2 gets the first pyramid id plus 203, and the same number in match 3 that id
// plus 303.
int allianceWarCtrl::kingdomOf(int number, int match) {
  return GAME_KINGDOM_ID_ASSIGN::PYRAMID.START + number + match * kMatchTimes;
}

KingdomWar allianceWarCtrl::getWarData(KingdomId kingdomId) const {
  const auto found = battlefield(kingdomId);
  if (!found) return Table();
  const bool hasBegun = found->hasBegun();
  const double passed = found->passed();
  const int slot =
      found->isPostSeason() ? pyramidWarltCtrl::slotAt(found->beginTime()) : found->number();
  Table camps;
  for (int camp : kCamps) {
    const std::vector<Member> members = fighters(kingdomId, camp);
    double points = 0;
    // Each member's points are rounded up before they are added. Two members with 10 points each
    // have 3 + 3 = 6 after a quarter of the battle, not 5. Before the start all have 0.
    for (const Member& member : members) points += std::ceil(pointsOf(member) * passed);
    camps.set(keyOf(camp), Table{{"number", slot},
                                 {"aid", found->aids()[camp]},
                                 {"points", points},
                                 {"memberNum", int(members.size())}});
  }
  return Table{
      {"warStatus", hasBegun ? gKingdomWarStatusType::inWar : gKingdomWarStatusType::notInWar},
      {"warMaxTime", found->endTime() - found->beginTime()},
      {"warCampData", camps}};
}

Table allianceWarCtrl::getAllianceWarCampData(KingdomId kingdomId) const {
  return getWarData(kingdomId).warCampData();
}

// The player's talents, research and items add to their points. The talent `BUILDINGS` makes
// buildings yield more and counts in full. The others only help to hold more buildings, so they
// count in part.
double allianceWarCtrl::pointsOf(const Member& fighter) const {
  using namespace gPyramidTalent;
  constexpr double kHeldMore = 0.5;  // share of the other bonuses that counts
  constexpr int kResearch[] = {gTechnologyType::PYRAMID_ATTACK_UP, gTechnologyType::PYRAMID_DEF_UP,
                               gTechnologyType::PYRAMID_HP_UP,
                               gTechnologyType::PYRAMID_SINGLE_TROOP_STRENGTH};
  // The talents and research read below are the player's own, so they mustn't be applied to anyone
  // else. The qualified call is needed because a plain `pointsOf` would call this function again.
  if (fighter.minfo().uid() != module<realmWorld>().own().minfo().uid())
    return WarTeam::pointsOf(fighter);
  const battleGroundAttrCtrl& talents = module<battleGroundAttrCtrl>();
  // The bonuses are fractions and are summed before they multiply the points. A `BUILDINGS` bonus
  // of 0.2 and another talent of 0.1 give 0.2 + 0.5 * 0.1 = 0.25, so 1000 points become 1250.
  double more = talents.getBonus(BUILDINGS, 1);
  for (int talent : {CHEERS, MARCH, ATTACK, HEALING, WALLS})
    more += kHeldMore * talents.getBonus(talent, 1);
  for (int effect : kResearch)
    more += kHeldMore * module<technologyCtrl>().getTechnologyPower(effect);
  // The boost comes from the battle in the player's current kingdom, so it is left out while the
  // player is elsewhere.
  if (const auto battle = battlefield(module<lordInfoCtrl>().getCurrentKid()))
    more += kHeldMore * battle->boost();
  return WarTeam::pointsOf(fighter) * (1 + more);
}

// An alliance sends its strongest members, or those whom its officers have appointed. The player
// comes first when on the battlefield.
std::vector<Member> allianceWarCtrl::fighters(KingdomId kingdomId, int camp) const {
  realmWorld& world = module<realmWorld>();
  const auto found = battlefield(kingdomId);
  if (!found) return {};
  const int most = mostFighters(found->isPostSeason());
  const auto alliance = world.alliance(found->aids()[camp]);
  // An alliance that `realmWorld` doesn't have may be one of the teams kept by `pyramidTeams`,
  // which picks its own fighters up to the same limit. If it isn't there either, the camp is
  // empty.
  if (!alliance) {
    const auto far = module<pyramidTeams>().find(found->aids()[camp]);
    return far ? far->farFighters(most) : std::vector<Member>();
  }
  std::vector<Member> members = world.members(*alliance);
  // Appointments count only for the player's own alliance and outside the postseason, and only
  // those for this battle's number. If there are none, all members remain candidates, so the camp
  // isn't left empty.
  if (alliance->property().aid() == world.own().minfo().aid() && !found->isPostSeason()) {
    std::vector<Member> appointed;
    for (const Member& member : members)
      if (module<pyramidWarCtrl>().appointment(member).joinNumber() == found->number())
        appointed.push_back(member);
    if (!appointed.empty()) members = appointed;
  }
  const bool isChampionship = found->isPostSeason() && !found->isPlayoff();
  // This runs after the appointments, so an appointed member whose city is below the minimum level
  // drops out as well. In the championship a member must also have been sent.
  std::erase_if(members, [isChampionship](const Member& member) {
    return member.uinfo().cityLevel() < APPOINT_MEM_CITYLV_MIN ||
           (isChampionship && !module<pyramidNewPostSeasonWarCtrl>().isSent(member));
  });
  // 0 stands for nobody, so the player gets no precedence in a battle that they aren't in.
  const long long own = isInside(kingdomId) ? world.own().minfo().uid() : 0;
  // If exactly one of the two is the player, that one goes first; otherwise the higher `totalFc`
  // does. Sorting has to come before the cut to `most`, so that the weakest are the ones left out
  // and a player on the battlefield keeps a place even when weaker than the others.
  std::ranges::stable_sort(members, [own](const Member& a, const Member& b) {
    const bool isFirstOwn = a.minfo().uid() == own, isSecondOwn = b.minfo().uid() == own;
    return isFirstOwn != isSecondOwn ? isFirstOwn : a.uinfo().totalFc() > b.uinfo().totalFc();
  });
  if (int(members.size()) > most) members.resize(std::size_t(most));
  return members;
}

std::vector<MapObject> allianceWarCtrl::objects(KingdomId kingdomId) const {
  std::vector<MapObject> all;
  const auto found = battlefield(kingdomId);
  if (!found) return all;
  auto add = [&](const kingdomMapUtil::SplitId& place, int lv, PlayerId uid, AllianceId aid) {
    all.push_back(mapObject(found->kingdomId(), place, lv, as<long long>(uid), as<long long>(aid)));
  };
  // The buildings' positions are the same in every battle; only the alliance that holds each one
  // comes from this battle.
  for (const Value& building : ground()["buildings"].table().values()) {
    const Value id = building["id"];
    add({building["x"].integer(), building["y"].integer(),
         gMapObjTypeDef::mapObjTypeBattlefieldSite, worldMapDefine::getPyramidbuildingType(id),
         (long long)id.num()},
        1, 0, found->aids()[building["allianceWarCamp"].integer()]);
  }
  for (int camp : kCamps) {
    const Value corner = ground()["camps"][keyOf(camp)];
    int place = 0;
    for (const Member& member : fighters(kingdomId, camp)) {
      // Cities fill rows of `kRow` from the camp's corner, `kCitySpace` apart. The eighth fighter
      // has place 7 and stands 7 % 5 * 5 = 10 along x and 7 / 5 * 5 = 5 along y. Places follow the
      // order of `fighters`, so a player who comes first there stands at the corner itself.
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

// ---- the player's battle

Value allianceWarCtrl::shownKingdom() const {
  // On a battlefield this is the kingdom the player is in, otherwise the one that the map shows,
  // so a battle can also be looked at from outside.
  if (worldMapDefine::isInPyramid()) return module<lordInfoCtrl>().getCurrentKid();
  return worldMapDefine::currentMapKindomID;
}

bool allianceWarCtrl::isInside(KingdomId kingdomId) const {
  // Being in the pyramid isn't enough, since the player may be in the kingdom of another battle.
  return worldMapDefine::isInPyramid() && kingdomId.num() == module<lordInfoCtrl>().getCurrentKid();
}

bool allianceWarCtrl::getIsPyramidPostSeasonBattle() const {
  const auto found = battlefield(shownKingdom());
  return found && found->isPostSeason();
}

Table allianceWarCtrl::getBuildings() const {
  // The ground plan exists even where no battle does, so the battle is checked first; otherwise
  // any kingdom would seem to have these buildings.
  return battlefield(shownKingdom()) ? ground()["buildings"].table() : Table();
}

Value allianceWarCtrl::getIsPyramidPostSeasonCheerWinAid() const { return fields()["cheerWinAid"]; }

// Counts down to the start before the battle and to the end during it. After the end the
// difference is negative and becomes 0, the same as without a battle.
double allianceWarCtrl::getStatusTime() const {
  const auto found = battlefield(shownKingdom());
  if (!found) return 0;
  const double next = found->hasBegun() ? found->endTime() : found->beginTime();
  return std::max(0.0, next - serviceFunctions::systemTime());
}

std::optional<WarResult> allianceWarCtrl::getResult() const {
  const Value result = fields()["result"];
  return result.isTable() ? std::optional<WarResult>(result) : std::nullopt;
}
