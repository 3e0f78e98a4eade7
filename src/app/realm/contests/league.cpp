// The alliance league: signing up, the course of a season, and rewards.
#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/leagueMatches.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/passedEnds.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

constexpr int kLanes = allianceCompetitionCtrl::kLanes, kRounds = allianceCompetitionCtrl::kRounds;
constexpr int kNoPlace = -1;                        // the alliance had no place in a group
constexpr const char* kName = "showdown_tips_001";  // the competition's name in mails

Table competition() { return records("competition"); }
allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

// ---- the player's alliance

// When the player leaves the alliance, its lanes are emptied, because its members don't fight for
// the player's next one.
const FeatureEntry<AllianceChange> allianceChange({.left = [] {
  league().keepFoughtLanes();
  for (const char* lists : {"branchMember", "reserve"})
    competition().set(lists, Table::list({Table(), Table(), Table()}));
  competition().set("members", {});
}});

long long ownAid() { return module<realmWorld>().own().minfo().aid(); }

int capacityOfLane() {
  return allianceCompetitionRead::getBranchMaxPlayer(competition()["level"].integer());
}

bool hasSignedUp(PlayerId uid) {
  for (const char* list : {"branchMember", "reserve"})
    for (const Value& lane : competition()[list].table().values())
      if (placeOfId(lane.table(), uid)) return true;
  return false;
}

// Members who signed up too late for the last season fight in this one.
void callReserve() {
  for (int lane = 1; lane <= kLanes; ++lane) {
    for (const Value& uid : competition()["reserve"][lane].table().values())
      competition()["branchMember"][lane].table().push(uid);
    competition()["reserve"].table().set(lane, Table());
  }
}

// Removes the weakest members from lanes that have too many, because lanes hold fewer members in a
// lower tier. Keeps a place free for the player.
void shortenLanes() {
  const Table lanes = league().lanesOf(ownAid());
  for (int lane = 1; lane <= kLanes; ++lane) {
    if (league().signedUpIn(lane) <= capacityOfLane()) continue;
    std::vector<Value> others = lanes[lane].table().values();
    std::erase_if(others, [](const Value& member) { return member["uid"] == ownUid(); });
    std::ranges::stable_sort(others, {}, [](const Value& member) { return member["power"].num(); });
    const int most = capacityOfLane() - (league().getOwnSignBranch() != lane);
    for (const Value& member : others)
      if (league().signedUpIn(lane) > most)
        removeId(competition()["branchMember"][lane].table(), member["uid"]);
    push("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
  }
}

// Signs up the other members, the strongest first. Each lane keeps a place free for the player.
void signUpOthers() {
  shortenLanes();
  const auto alliance = module<realmWorld>().alliance(ownAid());
  if (!alliance) return;
  std::vector<Member> members = module<realmWorld>().members(*alliance);
  std::ranges::stable_sort(members, std::ranges::greater(),
                           [](const Member& member) { return member.uinfo().totalFc(); });
  for (const Member& member : members) {
    const int lane = league().emptiestLane();
    if (league().signedUpIn(lane) >= capacityOfLane() - 1) return;
    const long long uid = member.minfo().uid();
    if (uid != ownUid() && !hasSignedUp(uid) &&
        member.uinfo().cityLevel() >= allianceCompetitionRead::getSignUpCastleLevel())
      competition()["branchMember"][lane].table().push(uid);
  }
}

// Orders the members of each lane by power, as they were shown during the sign-up. Officers can
// change the order afterwards.
void orderByPower() {
  shortenLanes();
  const Table lanes = league().lanesOf(ownAid());
  for (int lane = 1; lane <= kLanes; ++lane) {
    std::vector<Value> members = lanes[lane].table().values();
    std::ranges::stable_sort(members, std::ranges::greater(),
                             [](const Value& member) { return member["power"].num(); });
    Table uids;
    for (const Value& member : members) uids.push(member["uid"]);
    competition()["branchMember"].table().set(lane, uids);
  }
}

// Remembers the members during a season, so that the alliance still takes part if some of them
// leave.
void noteMembers() {
  using namespace gAllianceCompetitionViewState;
  const int phase = league().getStatusType();
  if (competition()["members"].isTable() || (phase != prepare && phase != battle)) return;
  if (const auto alliance = league().getACAllianceData())
    competition().set("members", (*alliance)["members"]);
}

void dropFormerMembers() {
  for (const char* list : {"branchMember", "reserve"})
    for (const Value& lane : competition()[list].table().values())
      for (const Value& uid : lane.table().values()) {
        const auto lord = module<realmWorld>().lord(uid);
        if (lord && lord->minfo().aid() == ownAid()) continue;
        league().keepFoughtLanes();
        removeId(lane.table(), uid);
      }
}

bool isOwn(const Value& entry) { return entry["aid"].num() == double(ownAid()); }

// Returns the league's alliances with their levels, without those that were dissolved. Adds the
// player's alliance at the lowest level if it is new.
std::vector<Value> ranked() {
  std::vector<Value> season = competition()["season"].table().values();
  std::erase_if(season,
                [](const Value& entry) { return !module<realmWorld>().alliance(entry["aid"]); });
  if (ownAid() && std::ranges::none_of(season, isOwn))
    season.push_back(Table{{"aid", ownAid()}, {"level", 1}});
  competition().set("season", Table::listOf(season));
  return season;
}

// Draws the group: the player's alliance, if it takes part, and the alliances with the nearest
// levels.
void drawGroup() {
  constexpr int kGroup = 6;
  if (!ownAid()) return;
  std::vector<Value> season = ranked();
  const int level = league().levelOf(ownAid());
  if (!league().takesPart()) std::erase_if(season, isOwn);
  std::ranges::stable_sort(season, {}, [&](const Value& entry) {
    return isOwn(entry) ? -1 : std::abs(entry["level"].integer() - level);
  });
  Table group;
  for (const Value& entry : season)
    if (group.size() < kGroup) group.push(entry["aid"]);
  competition().set("group", group);
}

bool isInGroup() { return placeOfId(competition()["group"].table(), ownAid()) != 0; }

// If the player has joined another alliance, adopts its level and discards the results of the
// previous one.
void noteAlliance() {
  const Value known = competition()["aid"];
  if (!known.isNothing() && known.num() == double(ownAid())) return;
  competition().set("aid", ownAid());
  if (known.isNothing()) return;
  competition().set("level", league().levelOf(ownAid()));
  competition().set("historyRank", kNoPlace);
  competition().set("historyGroupRank", Table());
  signUpOthers();
  if (isInGroup() != league().takesPart()) drawGroup();
  push("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
}

// When the player has sent troops into the league, records their share of the player's total power.
void noteShare() {
  Table sent = competition()["player"].table();
  const Member own = module<realmWorld>().own();
  const double all = own.uinfo().totalFc();
  if (sent.has("armies") && !sent.has("share") && all > 0)
    sent.set("share", league().powerOf(own) / all);
}

// ---- scores and rewards

constexpr int kPointsOfBattle = 3;
constexpr double kCoinsOfVictory = 20, kCoinsOfDefeat = 10;  // for a duel

// The battles won, the lanes won and the power destroyed. Alliances are compared by them in this
// order.
using Score = std::tuple<int, int, double>;

// Returns the scores of the group after that many rounds, by the alliances' ids.
std::map<double, Score> scoresAfter(int rounds) {
  std::map<double, Score> scores;
  for (const Value& aid : competition()["group"].table().values()) scores[aid.num()] = {};
  for (int round = 1; round <= rounds; ++round)
    for (const Table::Entry& pair : leagueMatches::arrangement(round)) {
      const Table match = leagueMatches::report(round, pair.key, pair.value);
      for (const Value& aid : {Value(pair.key), pair.value}) {
        auto& [points, lanes, destroyed] = scores[aid.num()];
        const int won = leagueMatches::lanesWon(match, aid);
        lanes += won;
        destroyed += leagueMatches::destroyedBy(match, aid);
        if (won * 2 > kLanes) points += kPointsOfBattle;
      }
    }
  return scores;
}

// An alliance's place in the group; 0 if the alliance isn't in the group.
int placeOf(double aid, const std::map<double, Score>& scores) {
  const auto found = scores.find(aid);
  if (found == scores.end()) return 0;
  return 1 + int(std::ranges::count_if(
                 scores, [&](const auto& other) { return other.second > found->second; }));
}

// Returns the level that an alliance reaches with that place.
int levelAfter(int level, int place) {
  const auto tier = allianceCompetitionRead::getAllianceRank(level);
  if (!tier || !place) return level;
  const Table row = allianceCompetitionRead::getGroupRankReward(tier->mainRank(), place);
  return std::clamp(level + row["starNum"].integer(), 1,
                    allianceCompetitionRead::getMaxAllianceRank().level());
}

// Records the place of the player's alliance in its group. During a round, this is the place after
// the previous battles.
void noteStanding() {
  const CompetitionStatus status = league().getACStatusData();
  const double known = competition()["standingSince"].num();
  if (known == status.stateBeginTime()) return;
  league().keepFoughtLanes();
  const auto scores = scoresAfter(leagueMatches::decidedRounds());
  competition()["historyGroupRank"].table().set(std::to_string(status.round()),
                                                placeOf(double(ownAid()), scores));
  competition().set("standingSince", status.stateBeginTime());
}

// Gives the player coins for each duel, even a lost one, if their troops have destroyed anything in
// the round. Such a round also brings a reward at the end of the season, and another one if the
// player has destroyed the most.
void settleRound(int round) {
  const double own = double(ownUid());
  std::map<double, double> destroyed;
  double coins = 0;
  const Table match = leagueMatches::own(round);
  for (int lane = 1; lane <= allianceCompetitionCtrl::kLanes; ++lane)
    for (const LeagueDuel& duel : LeagueDuel::ofLane(match, lane))
      for (const bool isAttacker : {true, false}) {
        const double uid = duel.side(isAttacker).uid.num();
        destroyed[uid] += leagueMatches::destroyedIn(duel, isAttacker);
        if (uid == own)
          coins += duel.isAttackWin() == isAttacker ? kCoinsOfVictory : kCoinsOfDefeat;
      }
  const double power = destroyed[own];
  if (power <= 0) return;
  competition().set("hasDefeated", true);
  if (std::ranges::all_of(destroyed, [&](const auto& other) { return other.second <= power; }))
    competition().set("wasBest", true);
  competition().set("currency", league().getCurrencyNum() + coins);
  push("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE");
}

void addPrizes(std::vector<Prize>& prizes, const Value& list) {
  for (const Value& row : list.table().values())
    prizes.push_back({row["itemId"].num(), row["count"].num()});
}

void settleSeason() {
  const Table skills = allianceCompetitionRead::getSkillReward();
  for (auto [mark, list, reason] : {std::tuple{"hasDefeated", "reward1", "showdown_tips_052"},
                                    {"wasBest", "reward2", "showdown_tips_053"}}) {
    std::vector<Prize> prizes;
    if (competition()[mark].isTrue()) addPrizes(prizes, skills[list]);
    givePrizes(reason, prizes, kName);
    competition().set(mark, false);
  }
  const auto scores = scoresAfter(kRounds);
  const int place = placeOf(double(ownAid()), scores), level = competition()["level"].integer();
  for (const Value& entry : competition()["season"].table().values()) {
    entry.table().set("level", levelAfter(isOwn(entry) ? level : entry["level"].integer(),
                                          placeOf(entry["aid"].num(), scores)));
  }
  const auto tier = allianceCompetitionRead::getAllianceRank(level);
  competition().set("historyRank", place ? place : kNoPlace);
  if (!place || !tier) return;
  std::vector<Prize> prizes;
  const Table rewards = allianceCompetitionRead::getGroupRankRewardSpe(tier->mainRank());
  for (const Value& row : rewards["rankRewardList"].table().values()) {
    const Table places = row["rankIndex"].table();
    if (place >= places[1].num() && place <= places[places.size()].num())
      addPrizes(prizes, row["groupRankReward"]);
  }
  if (league().getOwnSignBranch())
    givePrizes(Table{{"key", "showdown_tips_041"}, {"num", place}}, prizes, kName);
  const int reached = levelAfter(level, place);
  competition().set("level", reached);

  // Every member receives the rewards of the tier in which the alliance ends the season.
  std::vector<Prize> special;
  const int mainRank = allianceCompetitionRead::getAllianceRank(reached)->mainRank();
  addPrizes(special, allianceCompetitionRead::getGroupRankRewardSpe(mainRank)["speReward"]);
  givePrizes("showdown_tips_055", special, kName);
}

void renewShop(double before, double now) {
  if (!isNewWeek(before, now)) return;
  competition().set("shopTerm", league().getShopTerm() + 1);
  competition().set("bought", Table());
  push("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE");
}

const FeatureEntry<Clockwork> seasons({[](double before, double now) {
  if (!competition()["status"].isTable()) return;  // the league's file is damaged
  renewShop(before, now);
  noteAlliance();
  noteMembers();
  noteShare();
  dropFormerMembers();
  const auto stateEnd = [] {
    const CompetitionStatus status = league().getACStatusData();
    return status.stateBeginTime() + status.stateDuration();
  };
  for (PassedEnds passed(now); passed.take(stateEnd());) {
    const ItIsStill then(passed.time());
    if (league().getStatusType() == gAllianceCompetitionViewState::battle) {
      const int round = league().getACStatusData().round();
      settleRound(round);
      if (round == kRounds) settleSeason();
    }
    league().setState(league().stateAfter(), passed.time());
    const int state = league().getACStatusData().state();
    if (state == gAllianceCompetitionState::APPLY) callReserve();
    if (state != gAllianceCompetitionState::PREPARE_1) continue;
    orderByPower();
    drawGroup();
  }
  if (league().getStatusType() == gAllianceCompetitionViewState::signUp) signUpOthers();
  noteStanding();
}});

// ---- requests

const Rule exchange(
    allianceCompetitionCtrl::reqShopExchange, [](int itemID, double count) -> Answer {
      for (const Value& row :
           allianceCompetitionRead::getShopList(league().getKingdomStage(), league().getShopTerm())
               .values()) {
        if (row["itemID"].num() != itemID) continue;
        double price = row["pay"].num() * count, bought = league().getBuyCountByID(itemID) + count;
        if (count < 1 || bought > row["itemLimit"].num()) return refusal(kHasChanged);
        if (price > league().getCurrencyNum()) return refusal("showdown_tips_044");
        competition().set("currency", league().getCurrencyNum() - price);
        competition()["bought"].table().setById(itemID, bought);
        playerGoods::gain(itemID, count);
        return {"MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE",
                {{"buyResult", Table{{"itemId", itemID}, {"itemNum", count}}}}};
      }
      return refusal(gErrDef::Err_ILLEGAL_PARAMS);
    });

const Rule look(allianceCompetitionCtrl::getInitData, [](bool) -> Answer {
  noteStanding();
  return {"MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE"};
});

// Lane 0 stands for the player's current lane or, if there is none, the emptiest one. Players who
// sign up for their current lane again keep their place in it.
const Rule signUp(allianceCompetitionCtrl::reqSignUp,
                  [](int lane, const Table& heroes, const Table& troops) -> Answer {
                    Table lanes = competition()["branchMember"].table();
                    const long long uid = module<realmWorld>().own().minfo().uid();
                    const int ownLane = league().getOwnSignBranch();
                    if (lane == 0) lane = ownLane ? ownLane : league().emptiestLane();
                    const bool isOpen =
                        league().getStatusType() == gAllianceCompetitionViewState::signUp;
                    if (!isOpen || lane < 1 || lane > kLanes)
                      return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                    if (lane != ownLane && league().signedUpIn(lane) >= capacityOfLane())
                      return refusal("common_text_3406");
                    league().keepFoughtLanes();
                    if (lane != ownLane) {
                      for (const Value& others : lanes.values()) removeId(others.table(), uid);
                      lanes[lane].table().push(uid);
                    }
                    const Table sent = league().getACPlayerData();
                    const bool isSameArmy = sent["heros"].table().hasSameContent(heroes) &&
                                            sent["armies"].table().hasSameContent(troops);
                    if (!isSameArmy)
                      competition().set("player", Table{{"heros", heroes}, {"armies", troops}});
                    push("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
                    return {"MESSAGE_ALLIACNE_COMPETITION_SIGN_UP_SUCCESS"};
                  });

const Rule adjust(allianceCompetitionCtrl::reqAdjustOrder, [](const Table& branchMember) -> Answer {
  if (!allianceCompetitionRead::isAllianceLimit()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  Table lanes;
  for (int lane = 1; lane <= kLanes; ++lane) {
    Table uids;
    for (const Value& member : branchMember[lane].table().values())
      uids.push(member.isTable() ? member["uid"] : member);
    lanes.push(uids);
  }
  league().keepFoughtLanes();
  competition().set("branchMember", lanes);
  return {};
});

const Rule seasonRanks(allianceCompetitionCtrl::reqSeasonRank, [](int first, int last) -> Answer {
  Table ranks, own{{"rank", 0}, {"score", competition()["level"]}};
  int place = 0;
  std::vector<Value> season = ranked();
  std::ranges::stable_sort(season, std::greater(),
                           [](const Value& entry) { return entry["level"].num(); });
  for (const Value& entry : season) {
    Table row = allianceCompetitionCtrl::showInfo(*module<realmWorld>().alliance(entry["aid"]));
    row.merge({{"rank", ++place}, {"score", entry["level"]}, {"aid", entry["aid"]}});
    if (isOwn(entry)) own = row.copy();
    if (place >= first && place <= last) ranks.push(row);
  }
  return Answer(Table{{"retdata", Table{{"rankList", ranks}, {"myRank", own}}}});
});

}  // namespace
