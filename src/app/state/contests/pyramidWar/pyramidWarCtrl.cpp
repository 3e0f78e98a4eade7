/*
 * Answers questions about the regular season, the player's alliance and its fighters from the
 * saved `pyramidWar` table, which is read again on each call, so this code keeps no state of its
 * own. The season's state numbers decide most answers: they select the season type, the countdown,
 * and whether teams can still be managed. `appointment` combines a member's saved slot with the
 * rules on city level, time in the alliance and post-season duty, and both the member list and the
 * player's own battle data are built on it. The two requests at the end only pass their arguments
 * on.
 */
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomCtrl.h"

PLAYER_MODULE(pyramidWarCtrl);
MODULE_OPERATION(pyramidWarCtrl, getPostSeasonTop3Rank);

namespace {

Table war() { return records("pyramidWar"); }

// Whole seconds until `time`, rounded down: with 10.7 seconds to go the result is 10. A time that
// has passed gives 0 and not a negative number.
double left(const Value& time) {
  return std::max(0.0, std::floor(time.num() - serviceFunctions::systemTime()));
}

}  // namespace

// ---- the season

std::optional<int> pyramidWarCtrl::pyramidWarOpenState() const {
  // Read as an optional, so that a missing state stays distinct from the number 0.
  return as<std::optional<int>>(war()["openState"]);
}
int pyramidWarCtrl::regularSeasonState() const { return war()["state"].integer(); }
int pyramidWarCtrl::regularSeasonAllianceState() const { return war()["allianceState"].integer(); }
int pyramidWarCtrl::regularCurRound() const { return war()["round"].integer(); }
int pyramidWarCtrl::regularTotalRound() const { return war()["totalRound"].integer(); }

int pyramidWarCtrl::getPyramidWarSeasonType() const {
  // An open state that isn't known yet is unequal to OPEN too, so the season type is NONE until it
  // arrives.
  if (pyramidWarOpenState() != gPyramidWarOpenState::OPEN) return gSeasonType::NONE;
  const int regular = regularSeasonState(), post = postSeasonState();
  // The regular season is tested first, so it wins if the playoffs are in one of their sign-up
  // states at the same time.
  if (regular == gRegularSeasonState::APPLY_ING || regular == gRegularSeasonState::WAIT_APPLY_NEXT)
    return gSeasonType::REGULAR_SEASON;
  return post == gPostSeasonState::APPLY_ING || post == gPostSeasonState::WAIT_APPLY_NEXT
             ? gSeasonType::POST_SEASON
             : gSeasonType::NONE;
}

double pyramidWarCtrl::getPyramidWarFirstOpenTime() const { return war()["firstOpenTime"].num(); }

// `state` may be of any of the four kinds below, because their numbers don't overlap.
double pyramidWarCtrl::getLeftTime(int state) const {
  const Value playoffs = war()["playoffs"];
  // The first match decides. A new state whose number is already used by another kind would
  // therefore get the wrong end time. A state that isn't current in any of the four kinds falls
  // through to 0.
  if (state == regularSeasonState()) return left(war()["stateEndTime"]);
  if (state == regularSeasonAllianceState()) return left(war()["allianceStateEndTime"]);
  if (state == postSeasonState()) return left(playoffs["stateEndTime"]);
  if (state == postSeasonAllianceState()) return left(playoffs["allianceStateEndTime"]);
  return 0;
}

// A damaged saved game may name a slot that doesn't exist.
int pyramidWarCtrl::battleNumber() const {
  const int number = war()["battleNumber"].integer();
  return pyramidWarltCtrl::hasSlot(number) ? number : 0;
}

Table pyramidWarCtrl::getAllianceStateQueueData(int allianceState) const {
  // A slot of 0 counts as false here, so the table stays empty when no battle is pending, even if
  // `allianceState` is the current one.
  const bool isThere = allianceState == regularSeasonAllianceState() && battleNumber();
  return isThere ? Table{{"number", battleNumber()}} : Table();
}

std::string pyramidWarCtrl::getDebugInfo() const {
  const int state = regularSeasonState();
  // The text appears in the same two states for which `getPyramidWarSeasonType` reports the
  // regular season.
  if (pyramidWarOpenState() != gPyramidWarOpenState::OPEN ||
      (state != gRegularSeasonState::APPLY_ING && state != gRegularSeasonState::WAIT_APPLY_NEXT))
    return {};
  return i18n("pyramid_round", {{"cur", regularCurRound()}, {"total", regularTotalRound()}});
}

// ---- the player's alliance

Table pyramidWarCtrl::getSignUpInfo() const { return war()["signUp"].table().copy(); }
// Handed out as a copy, so entries that a caller adds or removes don't reach the saved records.
Table pyramidWarCtrl::getmatchAidsInfo() const { return war()["matches"].table().copy(); }

// There are three outcomes. A slot without an entry gives false and no opponent, which means that
// nothing has been drawn. An entry of 0 or -1 gives true together with that number, so the caller
// can tell the reason. A positive entry is the opponent's id and gives false.
pyramidWarCtrl::Unmatched pyramidWarCtrl::isTeamNotMatch(int slot) const {
  const Value aid = war()["matches"].table().byId(slot);
  if (aid.isNothing()) return {};
  return {aid.num() <= 0, aid.integer()};
}

int pyramidWarCtrl::getMaxTeamCount() const { return ALLIANCE_MAX_SIGNUP_COUNT; }

int pyramidWarCtrl::getRegularSeasonApplyMaxAllianceNum() const {
  // The leading `::` picks the free function, which takes the number of kingdoms. Without it the
  // name would find this method, which takes no argument.
  return ::getRegularSeasonApplyMaxAllianceNum(module<kingdomCtrl>().getKingdomList().count());
}

// Only alliances of kingdoms that take part may sign up.
bool pyramidWarCtrl::isCanApplyByAid(AllianceId aid) const {
  return module<pyramidTeams>().find(aid).has_value();
}

// Both conditions are needed: the sign-up must be running, and the alliance must not have applied
// yet.
bool pyramidWarCtrl::isTeamManagerOperatable() const {
  return regularSeasonState() == gRegularSeasonState::APPLY_ING &&
         regularSeasonAllianceState() == gRegularSeasonAllianceState::NOT_APPLY;
}

// ---- the fighters of each slot

PyramidAppointment pyramidWarCtrl::appointment(const Member& member) const {
  using namespace gMemberState;
  const PlayerInfo player = member.uinfo();
  // Saved appointments and the post-season team are both looked up by uid as text.
  const std::string uid = std::to_string(player.uid());
  const Value known = war()["appointments"][uid];
  // True until the member has been in the alliance for the minimum time; exactly at the minimum
  // the member is no longer new.
  const bool isNew = serviceFunctions::systemTime() - member.minfo().joinTime() <
                     APPOINT_MEM_JOIN_ALLIANCE_TIME_MIN;
  // A member of the post-season team can't fight in the regular season once the sign-up for the
  // post-season is over.
  const auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
  const bool isInTeam = postSeason.getHcOutMembers().has(uid);
  const bool isElsewhere =
      isInTeam && postSeason.getPostSeasonWarState() != ePyramidWarState::APPLY_ING;
  // A saved slot is hidden, not deleted, while the member is tied to the post-season. Since
  // `canFight` is false as well, such a member is shown as CANNOT_APPOINT.
  const int slot = isElsewhere ? 0 : known["joinNumber"].integer();
  const bool canFight = player.cityLevel() >= APPOINT_MEM_CITYLV_MIN && !isNew && !isElsewhere;
  // The slot is tested before `canFight`, so a member who already has one stays APPOINT_ED even if
  // the city level is too low or the member is new. `bHC` is already true during the post-season's
  // sign-up, when the member can still be appointed here.
  return Table{{"uid", player.uid()},
               {"nickName", player.nickName()},
               {"iconID", player.iconID()},
               {"avatar", player.avatar()},
               {"power", player.totalFc()},
               {"cityLevel", player.cityLevel()},
               {"state", slot       ? APPOINT_ED
                         : canFight ? NO_APPOINT
                                    : CANNOT_APPOINT},
               {"joinNumber", slot},
               {"intendNumber", known["intendNumber"].integer()},
               {"joinTime", member.minfo().joinTime()},
               {"bHC", isInTeam},
               {"nHcTeamId", isInTeam ? member.minfo().aid() : 0}};
}

// Without an alliance the loop is skipped and the table is empty.
Table pyramidWarCtrl::getMembers() const {
  realmWorld& world = module<realmWorld>();
  Table members;
  if (const auto alliance = world.alliance(world.own().minfo().aid()))
    for (const Member& member : world.members(*alliance))
      members.set(std::to_string(member.minfo().uid()), appointment(member));
  return members;
}

std::optional<Table> pyramidWarCtrl::getMyBattleData() const {
  const Member own = module<realmWorld>().own();
  if (!own.minfo().aid()) return {};
  // Going through `appointment` keeps `joinNumber` in line with the member list: it is 0 here too
  // when the post-season claims the player.
  const PyramidAppointment found = appointment(own);
  return Table{{"intendNumber", found.intendNumber()}, {"joinNumber", found.joinNumber()}};
}

// ---- requests

Request pyramidWarCtrl::regularSeasonGetRankReq(int kind, const Table& params,
                                                const Value& addData) {
  return getRanking(kind, params, addData);
}
Request pyramidWarCtrl::pyramidwarEnterReq(bool isPlayoff) { return enterBattle(isPlayoff); }
