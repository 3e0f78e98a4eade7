// The draws of the post-season, its areas, and the bracket of the best 16.
#include <algorithm>
#include <cmath>
#include <map>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/putOff.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

constexpr int kRounds = 4;
constexpr double kCheerEnd = 600;  // before a match begins
// Where those of the ranking stand, the best first.
constexpr int kOwnPosition = 5;
constexpr int kPositions[] = {12, 1, 2, 15, 4, 10, 13, 8, 7, 6, 3, 9, 14, 16, 11};

double now() { return serviceFunctions::systemTime(); }

}  // namespace

// ---- draws

Request pyramidNewPostSeasonWarCtrl::reqPwHcGroupDrowLots() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcGroupDrowLots", [this] {
    const bool isAllowed = getPostSeasonWarState() == ePyramidWarState::DRAW_LOTS &&
                           isMyAllianceInShortlist() && !isMyAllianceHasDrawLot() &&
                           module<memberMgr>().istOfficer(ownUid());
    if (!isAllowed) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    setProgress({{"areaId", 1 + int(now()) % gPyramidWarMatchArea}});
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_GROUP_DROW_LOTS");
  });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcPosDrawLots() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcPosDrawLots", [this] {
    const bool isAllowed = getPostSeasonWarState() == ePyramidWarState::CS_DRAW_LOTS &&
                           isMyAlliance1Of16Teams() && !isMyAllianceHasDrawCSLot() &&
                           module<memberMgr>().istOfficer(ownUid());
    if (!isAllowed) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    setProgress({{"csTeam", kOwnPosition}});
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_POS_DROW_LOTS");
  });
}

// ---- areas and ranking

// The alliances of an area; they are split into groups when the matches have begun.
Request pyramidNewPostSeasonWarCtrl::reqPwHcGetGroupInfo(int area) {
  return putOff(
      "pyramidNewPostSeasonWarCtrl.reqPwHcGetGroupInfo", std::tie(area), [this](int area) {
        const long long own = module<allianceMgr>().getOwnAid();
        const bool isSplit = getPostSeasonWarState() > ePyramidWarState::DRAW_LOTS;
        Table groups;
        int place = 0;
        for (const WarTeam& team : module<pyramidTeams>().all()) {
          const bool isOwn = team.aid == own;
          if (team.place > gPyramidWarMatchTeam || (isOwn && !isMyAllianceInShortlist())) continue;
          if ((isOwn ? getMyAllianceLotAreaId() : 1 + team.place % gPyramidWarMatchArea) != area)
            continue;
          const int group = !isSplit ? 0 : isOwn ? getMyAllianceLotGroupId() : 1 + place++ % 3;
          PyramidTeam row = team.postSeasonTeam();
          row.bDrawArea(true);
          row.nAreaId(area);
          row.nGroupId(group);
          Table list = groups[std::to_string(group)].table();
          list.push(row);
          groups.set(std::to_string(group), list);
        }
        answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO", {{"arrRank", groups}}, area);
      });
}

// By the power of those who have signed up.
Request pyramidNewPostSeasonWarCtrl::reqPwHcGetTeamRank() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcGetTeamRank", [this] {
    const long long own = module<allianceMgr>().getOwnAid();
    std::vector<WarTeam> teams = module<pyramidTeams>().all();
    std::ranges::stable_sort(teams, std::ranges::greater(), &WarTeam::power);
    Table ranks, ownRank;
    for (const WarTeam& team : teams) {
      const bool isOwn = team.aid == own, isIn = !isOwn || isMyAllianceSignUp();
      const Table row{{"rank", isIn ? ranks.size() + 1 : -1},
                      {"nKid", team.kid},
                      {"nAid", team.aid},
                      {"abbr", team.abbr},
                      {"aName", team.name},
                      {"power", team.power}};
      if (isOwn) ownRank = row;
      if (isIn && ranks.size() < gPyramidWarMatchTeam) ranks.push(row);
    }
    Table reply{{"rankData", ranks}};
    if (!ownRank.isEmpty()) reply.set("myTeamRank", ownRank);
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_GET_TEAM_RANK", {{"arrRank", reply}});
  });
}

// ---- the bracket

double pyramidNewPostSeasonWarCtrl::matchTime(int round) const {
  using namespace pyramidSchedule;
  return std::floor(timeOf(Match(champion7_1 + round - 1)));
}

void pyramidNewPostSeasonWarCtrl::setChampionshipRound(int round, double secondsToBegin) {
  if (getPostSeasonWarState() != ePyramidWarState::CHAMPIONSHIP)
    setState(ePyramidWarState::CHAMPIONSHIP);
  season_.set("beginTime", getCurSeasonBeginTime() + now() + secondsToBegin - matchTime(round));
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_KO_MATCH_DATA_GOTTON");
}

int pyramidNewPostSeasonWarCtrl::decidedRounds() const {
  int decided = 0;
  while (decided < kRounds && matchTime(decided + 1) + PYRAMIDWAR_ALLIANCE_BATTLE_TIME <= now())
    ++decided;
  return decided;
}

int pyramidNewPostSeasonWarCtrl::getCurChampionMatchRound() const {
  return std::min(decidedRounds() + 1, kRounds);
}

std::vector<long long> pyramidNewPostSeasonWarCtrl::bracket(int round) const {
  const long long own = team_;  // it stays in the bracket when the player leaves it
  std::vector<long long> left(gPyramidWarTopTeamNum);
  std::size_t next = 0;
  const std::vector<long long> teams = module<pyramidTeams>().aids();
  for (long long aid : teams) {
    if (next == std::size(kPositions)) break;
    if (aid != own) left[std::size_t(kPositions[next++] - 1)] = aid;
  }
  if (own && season_["progress"]["isTop16"].isTrue()) {
    left[kOwnPosition - 1] = own;
  } else if (next < teams.size()) {
    left[kOwnPosition - 1] = teams[next];
  }
  std::map<long long, double> points;
  if (round > 1)
    for (long long aid : left)
      if (const auto team = module<pyramidTeams>().find(aid))
        points[aid] = team->points(gPyramidWarCsMaxMemberCount);
  for (int r = 1; r < round; ++r) {
    std::vector<long long> winners;
    for (std::size_t i = 0; i + 1 < left.size(); i += 2)
      winners.push_back(points[left[i]] >= points[left[i + 1]] ? left[i] : left[i + 1]);
    left = winners;
  }
  if (round > decidedRounds() + 1) std::ranges::fill(left, 0);
  return left;
}

PyramidTeam pyramidNewPostSeasonWarCtrl::bracketTeam(long long aid) const {
  const auto found = module<pyramidTeams>().find(aid);
  if (!found) return Table{{"bDrawLots", false}};
  PyramidTeam team = found->postSeasonTeam();
  const std::vector<long long> all = bracket(1);
  const int position = int(std::ranges::find(all, aid) - all.begin()) + 1;
  const bool isOwn = aid == module<allianceMgr>().getOwnAid() && isMyAlliance1Of16Teams();
  // While lots are drawn, some have theirs.
  const bool hasDrawn = getPostSeasonWarState() != ePyramidWarState::CS_DRAW_LOTS ||
                        (isOwn ? isMyAllianceHasDrawCSLot() : position % 3 != 0);
  team.nTeamId(position);
  team.bDrawLots(hasDrawn);
  return team;
}

Table pyramidNewPostSeasonWarCtrl::getMyAllianceCSBattleInfo() const {
  Table rounds;
  if (getPostSeasonWarState() < ePyramidWarState::CS_DRAW_LOTS) return rounds;
  for (int round = 1; round <= std::min(decidedRounds(), kRounds) + 1; ++round) {
    const std::vector<long long> teams = bracket(round);
    Table matches;
    for (std::size_t i = 0; i < teams.size(); i += 2) {
      Table slots;
      for (std::size_t slot = i; slot < std::min(i + 2, teams.size()); ++slot) {
        const PyramidTeam team = bracketTeam(teams[slot]);
        if (team.bDrawLots()) slots.set(int(slot - i) + 1, team);
      }
      matches.push(slots);
    }
    rounds.push(matches);
  }
  return rounds;
}

std::optional<Table> pyramidNewPostSeasonWarCtrl::getChampionMatchInfo(int round, int match) const {
  if (round == kRounds + 1 && match == 1 && decidedRounds() == kRounds) {
    PyramidChampionSide champion = bracketTeam(bracket(round)[0]).table;
    champion.bWin(true);
    return Table::list({champion});
  }
  if (round < 1 || round > kRounds || match < 1 || match > 1 << (kRounds - round)) return {};
  const std::vector<long long> teams = bracket(round);
  const std::vector<long long> winners =
      round <= decidedRounds() ? bracket(round + 1) : std::vector<long long>();
  const double begin = matchTime(round);
  const bool isFought = begin <= now() && now() < begin + PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
  const std::size_t first = std::size_t(match - 1) * 2;
  Table sides;
  for (std::size_t slot = first; slot < first + 2; ++slot) {
    const long long aid = teams[slot];
    PyramidChampionSide side = bracketTeam(aid).table;
    side.bWin(aid && std::ranges::find(winners, aid) != winners.end());
    if (aid)
      side.nCheer((gPyramidWarMatchTeam - side.nJoinRank()) * 17 +
                  isAllianceCheerUpForRound(round, aid));
    sides.push(side);
  }
  PyramidChampionSide side = sides[1].table();
  side.finialBeginTime(begin);
  side.nBattleKid(isFought && teams[first] && teams[first + 1]
                      ? module<allianceWarCtrl>().openBattle(
                            {.number = pyramidWarltCtrl::getPyramidPostSeasonBattleField(),
                             .red = teams[first],
                             .blue = teams[first + 1],
                             .seconds = begin + PYRAMIDWAR_ALLIANCE_BATTLE_TIME - now(),
                             .isPostSeason = true,
                             .match = match})
                      : 0);
  return sides;
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcKoMatchData() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcKoMatchData",
                [this] { answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_KO_MATCH_DATA_GOTTON"); });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcTopTeamRoomData(int, int) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcTopTeamRoomData",
                [this] { answer("MESSAGE_SERVER_PYRAMIDBATTLE_TOP_TEAM_DATA_CHANGE"); });
}

// ---- cheering and watching

bool pyramidNewPostSeasonWarCtrl::isAllianceCheerUpForRound(int round, const Value& aid) const {
  return placeOfId(season_["cheers"][std::to_string(round)].table(), aid) != 0;
}

pyramidNewPostSeasonWarCtrl::Cheer pyramidNewPostSeasonWarCtrl::getMyCheerState(
    int round, const Value& aid1, const Value& aid2) const {
  for (const Value& aid : {aid1, aid2})
    if (isAllianceCheerUpForRound(round, aid)) return {true, aid};
  return {};
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcCheer(const Value& aid, int round, int match) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcCheer", std::tie(aid, round, match),
                [this](const Value& aid, int round, int match) {
                  const auto sides = getChampionMatchInfo(round, match);
                  bool isAllowed = sides && round == getCurChampionMatchRound() &&
                                   now() < matchTime(round) - kCheerEnd;
                  bool isSide = false;
                  if (sides)
                    for (const Value& side : sides->values()) {
                      isSide = isSide || (aid.num() > 0 && side["nAid"].num() == aid.num());
                      isAllowed = isAllowed && !isAllianceCheerUpForRound(round, side["nAid"]);
                    }
                  if (!isAllowed || !isSide) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  Table cheers = season_["cheers"].table(),
                        ofRound = cheers[std::to_string(round)].table();
                  ofRound.push(aid);
                  cheers.set(std::to_string(round), ofRound);
                  season_.set("cheers", cheers);
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER");
                });
}

std::optional<int> pyramidNewPostSeasonWarCtrl::getWatchNumByKid(const Value& kid) const {
  return as<std::optional<int>>(season_["watchNums"].table().byId(kid));
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcGetWatchNum(const Value& kid) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcGetWatchNum", std::tie(kid),
                [this](const Value& kid) {
                  Table watched = season_["watchNums"].table();
                  watched.setById(kid, season_["watchers"].num() + int(kid.num()) % 100);
                  season_.set("watchNums", watched);
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_WATCH_NUM");
                });
}
