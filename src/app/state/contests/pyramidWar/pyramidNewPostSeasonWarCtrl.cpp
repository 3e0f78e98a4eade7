/*
 * Answers questions about the post-season from its stored record: the state and times of the
 * season, the progress of the player's alliance and the members sent to fight. The record belongs
 * to one alliance, given by team(), which need not be the one the player is in now; isInTeam
 * compares the two, and progress() is empty when they differ. For a player who has changed
 * alliance, the drawn area is worked out instead, from joined through joinRank and isShortlisted
 * to areaOf. The requests at the end fetch the team again when its version has changed.
 */
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

PLAYER_MODULE(pyramidNewPostSeasonWarCtrl);

namespace {

using namespace ePyramidWarState;
namespace Own = ePyramidWarCsAState;

// Fetches the record at each call, so no answer here rests on an old state. Changes made through
// the result, as in forget, reach the record.
Table season() { return records("pyramidPostSeason"); }

}  // namespace

// ---- the season

int pyramidNewPostSeasonWarCtrl::getPostSeasonWarState() const {
  return season()["state"].integer();
}
int pyramidNewPostSeasonWarCtrl::getCurSeasonNo() const { return season()["seasonNo"].integer(); }
// When the present season began. Before the first season, when that one will begin: at the start of
// a week.
double pyramidNewPostSeasonWarCtrl::getCurSeasonBeginTime() const {
  return season().has("beginTime") ? season()["beginTime"].num()
                                   : pyramidWarltCtrl::weekFrom(season()["firstBegin"].num());
}

bool pyramidNewPostSeasonWarCtrl::isPostSeasonOpenned() const {
  // Relies on the order of the states: everything from APPLY_ING to CHAMPIONSHIP, both included,
  // counts as open.
  const int state = getPostSeasonWarState();
  return state >= APPLY_ING && state <= CHAMPIONSHIP;
}

Table pyramidNewPostSeasonWarCtrl::getPostSeasonWarStateTime() const {
  const auto [start, end] = pyramidSchedule::timesOf(getPostSeasonWarState());
  return {{"startTime", std::floor(start)}, {"endTime", std::floor(end)}};
}

pyramidNewPostSeasonWarCtrl::Style pyramidNewPostSeasonWarCtrl::getPyramidPSStyleCode() const {
  using enum PyramidPhase;
  const double now = serviceFunctions::systemTime();
  // Whole seconds, and 0 once the end has passed. An end at 1000.9 is cut to 1000; at 400.5 that
  // leaves 599.5, shown as 599.
  const double stateLeft =
      std::max(0.0, std::floor(getPostSeasonWarStateTime()["endTime"].num() - now));
  const double ownLeft = std::max(0.0, std::floor(season()["allianceStateEndTime"].num() - now));
  // The two draws are settled by the season's state and use its countdown. The two stages with
  // matches go on to the alliance's own state and its countdown.
  switch (getPostSeasonWarState()) {
    case DRAW_LOTS:
      return {isMyAllianceHasDrawLot() ? AreaDrawn : AreaDraw, stateLeft};
    case CS_DRAW_LOTS:
      return {isMyAllianceHasDrawCSLot() ? BracketDrawn : BracketDraw, stateLeft};
    case CHAMPIONSHIP:
      if (!isMyAlliance1Of16Teams()) return {Out, {}};
      break;
    case DOUBLE_LOST:
      break;
    default:
      return {};
  }
  switch (getMyAllianceState()) {
    // Nothing is scheduled for the alliance yet in either state, so no countdown is given.
    case Own::PREPARE:
    case Own::NOT_MATCH:
      return {BetweenMatches, {}};
    case Own::MATCHING:
      return {Matching, ownLeft};
    case Own::SHOW_ENEMY:
      return {PostSeasonPreparing, ownLeft};
    case Own::RUNNING:
      return {PostSeasonFighting, ownLeft};
    // A player outside the recorded alliance lands here as well, since getMyAllianceState then
    // says NOT_OPEN.
    default:
      return {Out, {}};
  }
}

// ---- the player's alliance

// The alliance that the season has recorded for the player. Until there is one, the first alliance
// that the player joined.
long long pyramidNewPostSeasonWarCtrl::team() const {
  return as<long long>(season().has("aid") ? season()["aid"]
                                           : module<realmWorld>().own().table["firstAid"]);
}

bool pyramidNewPostSeasonWarCtrl::isInTeam() const {
  // The first test matters when no alliance is known: 0 would otherwise equal an own aid of 0.
  return team() && team() == module<allianceMgr>().getOwnAid();
}

PostSeasonProgress pyramidNewPostSeasonWarCtrl::progress() const {
  // For a player who is now elsewhere the progress is empty, so the recorded alliance's results
  // are not taken for those of the new one.
  return isInTeam() ? season()["progress"] : Value();
}

int pyramidNewPostSeasonWarCtrl::getMyAllianceState() const {
  return isInTeam() ? season()["allianceState"].integer() : Own::NOT_OPEN;
}
bool pyramidNewPostSeasonWarCtrl::isAllianceStateDataEmpty() const {
  return !season().has("allianceState");
}
bool pyramidNewPostSeasonWarCtrl::isMyAllianceSignUp() const { return progress().isSignUp(); }
// When the season is over, no alliance is in the shortlist any more.
bool pyramidNewPostSeasonWarCtrl::isMyAllianceInShortlist() const {
  return isPostSeasonOpenned() && progress().isInShortlist();
}
bool pyramidNewPostSeasonWarCtrl::isMyAlliancePlaying() const {
  // The second half covers a player who has moved to another alliance that is itself shortlisted.
  return isMyAllianceInShortlist() || (!isInTeam() && isMyAllianceHasDrawLot());
}
bool pyramidNewPostSeasonWarCtrl::isMyAllianceHasDrawLot() const {
  return getMyAllianceLotAreaId() > 0;
}
int pyramidNewPostSeasonWarCtrl::getMyAllianceLotAreaId() const {
  const long long own = module<allianceMgr>().getOwnAid();
  // The record knows the area of its own alliance only. Another shortlisted alliance gets its area
  // from its rank; one that is not shortlisted ends at -1.
  if (isInTeam() || !isShortlisted(own)) return progress().areaId().value_or(-1);
  return areaOf(joinRank(own));
}
int pyramidNewPostSeasonWarCtrl::getMyAllianceLotGroupId() const { return progress().groupId(); }
bool pyramidNewPostSeasonWarCtrl::isMyAlliance1Of16Teams() const { return progress().isTop16(); }
bool pyramidNewPostSeasonWarCtrl::isMyAllianceHasDrawCSLot() const {
  return getMyAllianceCSLotTeam() > 0;
}
int pyramidNewPostSeasonWarCtrl::getMyAllianceCSLotTeam() const { return progress().csTeam(); }
// Every alliance signs up, except the player's until it does so itself. Once signing up is over,
// the alliances and their order stay the same, whichever of them the player joins.
std::vector<long long> pyramidNewPostSeasonWarCtrl::joined() const {
  std::vector<long long> joined = aidsIn(season()["ranking"]);
  // Has to be noted before the list is filled below: a stored ranking means that signing up is
  // over.
  const bool isOver = !joined.empty();
  if (!isOver) joined = module<pyramidTeams>().strongest();
  // Reads the record directly and not through progress(), because the question is whether the
  // recorded alliance signed up, wherever the player is now.
  if (!PostSeasonProgress(season()["progress"]).isSignUp()) std::erase(joined, team());
  // Until the ranking is stored, the player's present alliance is left out too, which matters if
  // it is not the recorded one.
  if (!isOver && !isMyAllianceSignUp()) std::erase(joined, module<allianceMgr>().getOwnAid());
  return joined;
}
int pyramidNewPostSeasonWarCtrl::joinRank(long long aid) const {
  const std::vector<long long> joined = this->joined();
  const auto found = std::ranges::find(joined, aid);
  // Ranks count from 1, so that 0 can stand for an alliance that is not in the list.
  return found == joined.end() ? 0 : int(found - joined.begin()) + 1;
}
bool pyramidNewPostSeasonWarCtrl::isShortlisted(long long aid) const {
  const int rank = joinRank(aid);
  return rank && rank <= gPyramidWarMatchTeam;
}
// Spreads the alliances evenly over the areas, and differently every season.
int pyramidNewPostSeasonWarCtrl::areaOf(int joinRank) const {
  // The result lies between 1 and gPyramidWarMatchArea. If there were 4 areas, ranks 1 to 4 would
  // go to areas 4, 1, 2 and 3 in season 2, and to 1, 2, 3 and 4 in season 3.
  return 1 + (joinRank + getCurSeasonNo()) % gPyramidWarMatchArea;
}

int pyramidNewPostSeasonWarCtrl::getMyPersonalIntegral() const {
  return season()["points"].integer();
}

bool pyramidNewPostSeasonWarCtrl::isSelfAppointToBattle() const {
  return isInTeam() && season()["members"].table().has(std::to_string(ownUid()));
}
// The members sent to fight; none if the player has left the alliance with which they play this
// season.
Table pyramidNewPostSeasonWarCtrl::getHcOutMembers() const {
  // A copy, so that a caller who changes the list does not change the record.
  return isInTeam() ? season()["members"].table().copy() : Table();
}
bool pyramidNewPostSeasonWarCtrl::isSent(const Member& member) const {
  const Table sent = season()["members"].table();
  // True as well when nobody has been chosen yet and for members of other alliances, to whom the
  // list does not apply.
  return sent.isEmpty() || member.minfo().aid() != team() ||
         sent.has(std::to_string(member.minfo().uid()));
}
bool pyramidNewPostSeasonWarCtrl::isTeamManagerOperatable() const {
  return getPostSeasonWarState() == APPLY_ING && isMyAllianceSignUp();
}
void pyramidNewPostSeasonWarCtrl::forget(long long uid) {
  season()["members"].table().set(std::to_string(uid), {});
}

// ---- requests

Request pyramidNewPostSeasonWarCtrl::reqPwHcGetMyBattleTeam() {
  // Captures the version as it is when asking, not when the answer comes. If it goes from 7 to 8
  // in between, knownTeam_ becomes 7 and the next check asks again. A failed request leaves
  // knownTeam_ as it was.
  return lookAtTeam().then([asked = season()["teamVersion"].num()](const Answer& answer) {
    if (answer.isDone()) module<pyramidNewPostSeasonWarCtrl>().knownTeam_ = asked;
  });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcGetMyTeamDataIfDirty() {
  // With the version unchanged, the caller gets an empty Request and nothing is asked.
  return knownTeam_ == season()["teamVersion"].num() ? Request() : reqPwHcGetMyBattleTeam();
}
