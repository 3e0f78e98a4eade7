// The older playoffs of the pyramid war. Each round has a sign-up and a battle, until the champion
// is known.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/battlefields.h"
#include "app/realm/contests/phases.h"
#include "app/realm/contests/playoffBattles.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/contests/pyramidSeason.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

using namespace gPostSeasonState;
namespace Own = gPostSeasonAllianceState;

// Every round halves the field of 32: 16 alliances are left for round 2, 8 for round 3, 4 for the
// semifinal in round 4 and 2 for the final in round 5.
constexpr int kSemifinal = 4, kFinal = 5;
constexpr double kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
constexpr double kPreparing = kHour / 2, kBetween = 30 * kDay;
constexpr int kAlliances = 32;
// Added to the numbers of playoff matches, to keep them apart from championship matches, which are
// held at the same match time.
constexpr int kBehindChampionship = 10;

const pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
// The table is a handle on the record, not a copy, so `merge` and `set` on the result change the
// playoffs themselves.
Table playoffs() { return records("pyramidWar")["playoffs"].table(); }
double now() { return serviceFunctions::systemTime(); }

void tellChange() { push("MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE"); }

// ---- phases

void begin(int state, int own, int round, double time) {
  // Only a running battle has a length of its own here. The half hour for the other states is a
  // default, which `beginMatches` replaces with the start of the match.
  const double ownTime = own == Own::RUNNING ? PYRAMIDWAR_ALLIANCE_BATTLE_TIME : kPreparing;
  playoffs().merge(
      {{"state", state},
       {"allianceState", own},
       {"round", round},
       {"stateEndTime", time + (state == APPLY_ING ? POST_SEASON_APPLIING_TIME : 2 * kDay)},
       {"allianceStateEndTime", time + ownTime}});
  // Slots chosen for an earlier round must not count for this one. `beginMatches` takes the usual
  // slots if the round has none of its own.
  if (state == APPLY_ING) playoffs().set("slots", {});
  // The noted winners are kept through all rounds of one playoffs, and dropped only when the next
  // playoffs begin.
  if (state == APPLY_ING && round == 1) playoffs().set("winners", Table());
  // This has to follow the merge, because `awaitSeason` acts only if the state is already
  // WAIT_OPEN. In that state it replaces the two days set above with the first end of a regular
  // season after `time`.
  awaitSeason(regularSeasonEndAfter(time));
}

// Whether the alliance may have a championship match at that time. It can still join the
// championship until the sign-up for it is over.
bool isInChampionship(double then) {
  const auto& championship = module<pyramidNewPostSeasonWarCtrl>();
  // While the championship's sign-up is open, its line-up can still change, so any match time from
  // the end of that sign-up on counts as taken. Afterwards it only matters whether the alliance is
  // really playing.
  return championship.getPostSeasonWarState() == ePyramidWarState::APPLY_ING
             ? then >= pyramidSchedule::timesOf(ePyramidWarState::APPLY_ING).end
             : championship.isPostSeasonOpenned() && championship.isMyAlliancePlaying();
}

// After its sign-up, a round is fought at the first of the chosen match times at which the alliance
// has no battle of the regular season or the championship, or else at the first of them all.
void beginMatches(double time) {
  // This comes first because `begin` writes default end times, which the merge at the end replaces
  // with those of the chosen match.
  begin(WAIT_APPLY_NEXT, Own::PREPARE, war().postCurRound(), time);
  const Table usual = records("pyramidWar")["usualSlots"].table(), regular = war().getSignUpInfo();
  const Table slots = playoffs().has("slots") ? playoffs()["slots"].table() : usual;
  double free = 0, any = 0;
  for (const PyramidMatchTime& slot : pyramidWarltCtrl::getMatchtimeList()) {
    const int number = slot.number();
    if (!placeOfId(slots, number)) continue;
    // Searching back from a week after the preparation time finds the slot's start within that
    // week, so the alliance has at least half an hour to prepare.
    const double start = pyramidWarltCtrl::lastStart(number, time + kPreparing + kWeek);
    // The first usual slot counts as taken even without a sign-up, because another officer signs
    // the alliance up for it in the regular season if nobody else does. The championship only
    // matters for slots of its own field type.
    const bool isTaken =
        placeOfId(regular, number) || usual[1] == number ||
        (pyramidWarltCtrl::isPostSeasonFieldType(slot.type()) && isInChampionship(start));
    // Zero means that no start has been found yet, hence the checks before the comparisons. The
    // list needn't be in order of time, since the earliest start wins in both cases.
    if (!any || start < any) any = start;
    if (!isTaken && (!free || start < free)) free = start;
  }
  // If the chosen slots start on Saturday at 10 and at 12 and the first is taken, the match is at
  // 12. If both are taken, it is at 10 all the same.
  const double match = free ? free : any;
  // The round lasts a day longer than the match, because leaders hand out their packs on the day
  // after the final.
  playoffs().merge({{"allianceStateEndTime", match},
                    {"stateEndTime", match + PYRAMIDWAR_ALLIANCE_BATTLE_TIME + kDay}});
}

// ---- rewards

// Returns the alliance's place. Alliances that went out in the same round share a place.
int placeOf(long long aid) {
  // The best alliances have an exact place in `top`. The others get theirs from the rounds below,
  // so `top` must be up to date before this is called.
  if (const int place = placeOfId(playoffs()["top"].table(), aid)) return place;
  int worst = 0;
  // `left` is the number of alliances in the round: 32, 16, then 8. The last round that the
  // alliance was in decides, so one that played in round 2 but not in round 3 is placed 16th. One
  // that was in no round gets 0.
  for (int round = 1, left = kAlliances; round < kSemifinal; ++round, left /= 2) {
    const std::vector<long long> in = war().playoffsBefore(round);
    if (std::ranges::find(in, aid) != in.end()) worst = left;
  }
  return worst;
}

// Both ends of a band belong to it. The result is empty if no band holds the place, and
// `rewardAlliance` then gives nothing.
Table rewardOf(int kind, int place) {
  for (const Value& band : allianceWarltCtrl::getAlliancewarAllianceReward(kind).values())
    if (place >= band["point"][1].num() && place <= band["point"][2].num()) return band.table();
  return {};
}

void rewardAlliance() {
  const Table band = rewardOf(gPostSeasonAllianceReward::ALLIANCE_RANK,
                              placeOf(module<allianceMgr>().getOwnAid()));
  if (band.isEmpty()) return;
  const Value min = band["point"][1], max = band["point"][2];
  givePrizes(min == max ? Table{{"key", "common_text_617"}, {"num", min}}
                        : Table{{"key", "common_text_1770"}, {"min", min}, {"max", max}},
             prizesOf(band["reward"]), "common_text_3301");
}

// Sends a pack to each of these members.
void sendPacks(const Table& uids) {
  Table sent = war().postSeasonGiftSendRecord();
  // The record is keyed by the member's id, so a member who is named twice has one entry, with the
  // later time. Earlier entries stay, because the packs already sent count towards the limit.
  for (const Value& uid : uids.values()) sent.set(uid.text(), Table{{"uid", uid}, {"time", now()}});
  playoffs().set("gifts", sent);
  // For other members the pack is only recorded. Prizes are given out only if the player is among
  // the receivers, and they depend on the alliance's place.
  if (placeOfId(uids, ownUid()))
    givePrizes("common_text_4017",
               prizesOf(rewardOf(
                   gPostSeasonAllianceReward::ALLIANCE_GIFTBAG,
                   war().getPostSeasonTop3Rank(module<allianceMgr>().getOwnAid()))["reward"]),
               "common_text_3301");
}

// Other leaders give their packs to their strongest members.
void sendOthersPacks() {
  const long long own = module<allianceMgr>().getOwnAid();
  const auto alliance = module<realmWorld>().alliance(own);
  // A player who leads the alliance chooses the receivers personally, through the `gifts` rule
  // below.
  if (!alliance || module<allianceMgr>().isLeader() || !war().getPostSeasonTop3Rank(own)) return;
  std::vector<Member> members = module<realmWorld>().members(*alliance);
  // Strongest first. Members of equal strength keep their order, so the same list always gives the
  // same receivers.
  std::ranges::stable_sort(members, std::ranges::greater(),
                           [](const Member& member) { return member.uinfo().totalFc(); });
  Table uids;
  for (const Member& member : members)
    if (uids.size() < POST_SEASON_TOP_ALLIANCE_GIFT_TOTAL_NUM) uids.push(member.minfo().uid());
  sendPacks(uids);
}

// ---- from round to round

// Ends the playoffs, and honours the champion until the wait for the next playoffs begins.
void crown(double time) {
  const ItIsStill then(time);
  Table champions = playoffs()["champions"].table();
  // Both values are read before anything is written, so `seeds` gets the places of the previous
  // playoffs and `top` the new ones. The champion's entry, the reward and the packs below all read
  // the new `top`.
  playoffs().merge({{"seeds", playoffs()["top"]}, {"top", war().playoffsResult()}});
  begin(FINISH, Own::FINISH, war().postCurRound(), time);
  // This must come after `begin`, which has just set an end only two days away.
  playoffs().set("stateEndTime", time + kBetween);
  // The newest champion stands first, so the season number is one more than that of the entry now
  // in front: after season 7 comes 8. The time is that of the final's end, not of this call.
  champions.insert(1, Table{{"season", champions[1]["season"].num() + 1},
                            {"time", playoffs()["finishTime"]},
                            {"aid", playoffs()["top"][1]}});
  rewardAlliance();
  sendOthersPacks();
}

// Called when a state is over. The order is wait, then sign-up and matches for each round, then
// the finish, and back to the wait. The line that checks for WAIT_APPLY_NEXT sends the remaining
// state, the wait, to the sign-up of round 1.
void advance(double time) {
  const int state = war().postSeasonState(), round = war().postCurRound();
  if (state == APPLY_ING) return beginMatches(time);
  if (state == FINISH) return begin(WAIT_OPEN, Own::NOT_APPLY, 1, time);
  if (state != WAIT_APPLY_NEXT) return begin(APPLY_ING, Own::NOT_APPLY, 1, time);
  if (round < war().postTotalRound()) return begin(APPLY_ING, Own::NOT_APPLY, round + 1, time);
  crown(time);
}

// Records the winners, so that later changes to the alliances don't affect them.
void noteWinners(int round, double begin) {
  Table noted = playoffs()["winners"].table();
  // The winners of a round are the alliances that are in the next one. For round 2 these are the 8
  // of round 3, out of the 16 that played.
  noted.set(std::to_string(round),
            Table::listOf(winnersAsFought(war().playoffsBefore(round + 1),
                                          war().playoffsBefore(round), begin)));
  // The final round also decides third place, between the two alliances in `B`. Tables count from
  // 1, so `[3]` is the third place, whereas `[0]` is the first element of a vector.
  if (round == kFinal)
    noted.set("third", winnersAsFought({as<long long>(war().playoffsResult()[3])},
                                       aidsIn(war().getFinal()["B"]), begin)[0]);
  playoffs().set("winners", noted);
}

// From now on, the leaders of the best alliances can hand out their packs.
void endFinal(double time) { playoffs().merge({{"finishTime", time}, {"gifts", Table()}}); }

// Begins or ends the battle of the player's alliance. The end of the round stays the same.
void advanceAlliance(double time) {
  const bool isPreparing = war().postSeasonAllianceState() == Own::PREPARE;
  // `time` is the end of the battle here, so its start lies one battle length earlier.
  if (!isPreparing) noteWinners(war().postCurRound(), time - PYRAMIDWAR_ALLIANCE_BATTLE_TIME);
  playoffs().merge({{"allianceState", isPreparing ? Own::RUNNING : Own::FINISH},
                    {"allianceStateEndTime", time + PYRAMIDWAR_ALLIANCE_BATTLE_TIME}});
  // Only the end of the final opens the time for handing out packs. The round itself goes on for
  // another day, and `crown` follows after that.
  if (!isPreparing && war().postCurRound() == kFinal) endFinal(time);
}

// An alliance that has merely signed up isn't battling: its state ends together with the sign-up,
// and `advance` moves it on.
bool isBattling() {
  const int own = war().postSeasonAllianceState();
  return war().postSeasonState() == WAIT_APPLY_NEXT && (own == Own::PREPARE || own == Own::RUNNING);
}

const FeatureEntry<Clockwork> rounds({[](double, double now) {
  if (war().pyramidWarOpenState() == gPyramidWarOpenState::OPEN &&
      followPhases({playoffs(), &isBattling, &advance, &advanceAlliance}, now))
    tellChange();
}});

const Rule move(pyramidWarCtrl::setPlayoffs, [](int state, int own, int round) {
  begin(state, own, round, now());
  // A jump straight to the end of the final skips `advanceAlliance`, so the finish time that packs
  // and champions need is set here, an hour in the past.
  if (own == Own::FINISH && round == kFinal) endFinal(now() - kHour);
  tellChange();
  return Answer();
});

// ---- battles

int openPlayoff(int match, const Value& first, const Value& second) {
  // Call this only while the alliance's state is RUNNING. During PREPARE, `allianceStateEndTime`
  // is the start of the match, and the subtraction would give a time before it. Match 1 gets the
  // number 11.
  return openBattle(
      {.number = pyramidWarltCtrl::getPyramidPostSeasonBattleField(),
       .red = as<long long>(first),
       .blue = as<long long>(second),
       .begin = playoffs()["allianceStateEndTime"].num() - PYRAMIDWAR_ALLIANCE_BATTLE_TIME,
       .isPostSeason = true,
       .match = kBehindChampionship + match,
       .isPlayoff = true});
}

// Returns the matches of this round, as pairs. The last round also has a match for third place.
std::vector<std::pair<Value, Value>> matches() {
  std::vector<long long> left = war().playoffsBefore(war().postCurRound());
  // The final comes first and the match for third place second. `openOwnPlayoff` numbers the
  // matches by this order.
  if (war().postCurRound() == kFinal)
    for (long long aid : aidsIn(war().getFinal()["B"])) left.push_back(aid);
  std::vector<std::pair<Value, Value>> matches;
  // Neighbours in the list are opponents. The condition leaves out a last alliance without an
  // opponent.
  for (std::size_t i = 0; i + 1 < left.size(); i += 2) matches.emplace_back(left[i], left[i + 1]);
  return matches;
}

const Rule watchList(pyramidWarCtrl::getWatchList, []() -> Answer {
  // The matches of a round share their times, so the state of the player's alliance decides for
  // all of them. Until they run, they are listed as closed, with kingdom 0, and no battle is
  // opened.
  const bool isRunning = war().postSeasonAllianceState() == Own::RUNNING;
  Table list;
  if (war().postCurRound() >= kSemifinal)
    for (const auto& [first, second] : matches()) {
      const double start = war().getBattleTime(first);
      if (start <= 0) continue;
      list.push(
          Table{{"aInfo1", Table{{"aid", first}}},
                {"starttime", std::floor(start)},
                {"endtime", std::floor(start + PYRAMIDWAR_ALLIANCE_BATTLE_TIME)},
                {"status", isRunning ? gPostSeasonWatchState::OPEN : gPostSeasonWatchState::CLOSE},
                {"kid", isRunning ? openPlayoff(list.size() + 1, first, second) : 0}});
    }
  return {"MESSAGE_SERVER_PYRAMIDPOSTSEASON_WATCHLIST", {{"redata", list}}};
});

// ---- signing up, and past champions

const Rule signUp(pyramidWarCtrl::postSeasonApplyReq, [](const Table& slots) -> Answer {
  // Kept apart from the other conditions, so that a member without the permission is told so
  // instead of getting the general error.
  const bool mayApply = mayOwn(gAPermission::PYRAMID_WAR_APPLY);
  const bool isAllowed = mayApply && war().postSeasonState() == APPLY_ING &&
                         war().postSeasonAllianceState() == Own::NOT_APPLY &&
                         slots.size() == POST_SEASON_APPLY_TIME_NUMBER &&
                         war().isInPlayoffs(module<allianceMgr>().getOwnAid());
  if (!isAllowed) {
    const std::string_view error =
        mayApply ? gErrDef::Err_CONDITION_NOT_REACH : module<permissionCtrl>().refusal();
    push("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL", {{"err", error}});
    return refusal(error);
  }
  // The sign-up can't be repeated in this round, since it requires NOT_APPLY. The alliance then
  // waits until the sign-up is over for everyone.
  playoffs().merge(
      {{"allianceState", Own::APPLY_ED}, {"allianceStateEndTime", playoffs()["stateEndTime"]}});
  playoffs().set("slots", slots.copy());
  tellChange();
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS", {{"failedNumbers", Table()}}};
});

const Rule champions(pyramidWarCtrl::getHonourHistoryList, []() -> Answer {
  Table list;
  for (const Value& season : playoffs()["champions"].table().values()) {
    const Table info = war().getPostSeasonAllianceInfo(season["aid"]);
    // Champions whose alliance has no information any more are left out of the list, but stay in
    // the record.
    if (info.isEmpty()) continue;
    list.push(Table{{"season", season["season"]}, {"time", season["time"]}, {"aInfo", info}});
  }
  return {"MESSAGE_SERVER_PYRAMIDPOSTSEASON_HONOURHISTORY", {{"redata", list}}};
});

const Rule gifts(pyramidWarCtrl::sendPostSeasonGiftReq, [](const Table& uids) -> Answer {
  // A request is accepted or refused as a whole: with 8 of 10 packs sent, one for three members
  // sends none. Members who already have a pack count again.
  const bool isAllowed =
      module<allianceMgr>().isLeader() && !uids.isEmpty() &&
      now() - war().postSeasonBattleFinishTime() <= POST_SEASON_TOP_GIFT_TIME_LIMIT &&
      war().getPostSeasonTop3Rank(module<allianceMgr>().getOwnAid()) &&
      war().postSeasonGiftSendCount() + uids.size() <= POST_SEASON_TOP_ALLIANCE_GIFT_TOTAL_NUM;
  if (!isAllowed) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  sendPacks(uids);
  return {"MESSAGE_SERVER_PYRAMIDPOSTSEASON_POSTSEASONGIFT"};
});

}  // namespace

// Outside WAIT_OPEN this does nothing, so it can't shorten or extend playoffs that are under way.
void awaitSeason(double end) {
  if (war().postSeasonState() == WAIT_OPEN) playoffs().set("stateEndTime", end);
}

// Returns the kingdom of the battle, or 0 if the alliance isn't fighting or has no match in this
// round. The `enter` rule of the regular season refuses entry on 0.
int openOwnPlayoff() {
  if (war().postSeasonAllianceState() != Own::RUNNING) return 0;
  const Value own = module<allianceMgr>().getOwnAid();
  int place = 0;
  for (const auto& [first, second] : matches()) {
    // Counted for every match, including those of others, because the place becomes part of the
    // match number.
    ++place;
    if (first == own || second == own) return openPlayoff(place, first, second);
  }
  return 0;
}
