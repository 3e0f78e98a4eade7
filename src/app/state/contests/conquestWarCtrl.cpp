/*
 * Runs the conquest war as a cycle of states kept in the "conquestWar" record. `setState` and
 * `advance` both go through `begin`, which stores the state and its end, picks an enemy or settles
 * the result, updates the event schedule and announces the change. The getters read the record on
 * every call and compare its end times with the server time, so buffs and queues run out without
 * any step here.
 */
#include "app/state/contests/conquestWarCtrl.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/contests/contestSchedule.h"
#include "app/state/schedule/midnight.h"

PLAYER_MODULE(conquestWarCtrl);
MODULE_OPERATION(conquestWarCtrl, isFought);
MODULE_OPERATION(conquestWarCtrl, getWinBuff);

namespace {

constexpr int kBetrayalQueue = 100;

constexpr double kDay = 86400;
constexpr double kStateSeconds = 3 * kDay, kPreparing = kDay, kFighting = 4 * 3600;

// The cycle is WAITING, PREPARE, OPENING, FINISH and back to WAITING. LOCK and NOT_MATCH also lead
// to WAITING.
int stateAfter(int state) {
  using namespace gConquestWarState;
  switch (state) {
    case WAITING:
      return PREPARE;
    case PREPARE:
      return OPENING;
    case OPENING:
      return FINISH;
    default:
      return WAITING;
  }
}

// When a state that begins at `begin` ends. Wars are fought in the last hours of a day, on the same
// weekday every week.
double endOf(int state, double begin) {
  using namespace gConquestWarState;
  if (state == PREPARE) return begin + kPreparing;
  if (state == OPENING) return begin + kFighting;
  // Covers the states outside preparation and war. If a war ends on Sunday at 0:00, adding 3 days
  // and 4 hours gives Wednesday 4:00, whose nearest midnight less 4 hours is Tuesday 20:00.
  // WAITING then lasts until Friday 20:00 and PREPARE until Saturday 20:00, so the next war again
  // ends on Sunday at 0:00.
  return nearestMidnight(begin + kStateSeconds + kFighting) - kFighting;
}

// Seconds from the end of `state` until the next war begins; 0 if `state` is the war or its
// preparation.
double waitAfter(int state) {
  using namespace gConquestWarState;
  // After FINISH come three days of waiting and one of preparation, so 4 days; after WAITING only
  // the one day of preparation.
  return state == FINISH || state == NOT_MATCH ? kStateSeconds + kPreparing
         : state == WAITING                    ? kPreparing
                                               : 0;
}

const FeatureEntry<GmCommand> nextState({"/kgyzzt", [](const std::vector<std::string>&) {
                                           module<conquestWarCtrl>().advance();
                                         }});
const FeatureEntry<GmCommand> match({"/kgyzpp", [](const std::vector<std::string>&) {
                                       module<conquestWarCtrl>().setState(
                                           gConquestWarState::PREPARE);
                                     }});

Table war() { return records("conquestWar"); }

// Whole seconds until `time`, rounded down and never negative: 12.9 seconds count as 12.
double left(const Value& time) {
  return std::max(0.0, std::floor(time.num() - serviceFunctions::systemTime()));
}

}  // namespace

bool conquestWarCtrl::isFortissimoKingdom() const { return war()["isFortissimoKingdom"].isTrue(); }
bool conquestWarCtrl::getIsLastBattleWin() const { return war()["isLastBattleWin"].isTrue(); }

std::optional<int> conquestWarCtrl::matchKid() const {
  Value kid = war()["matchKid"];
  return kid.isNothing() ? std::nullopt : std::optional(kid.integer());
}
Table conquestWarCtrl::matchKingdomInfo() const { return war()["matchKingdomInfo"].table(); }
Table conquestWarCtrl::endInfo() const { return war()["endInfo"].table(); }
Table conquestWarCtrl::reportData() const { return war()["reportData"].table(); }

int conquestWarCtrl::getConquestWarState() const {
  return war()["state"].integer(gConquestWarState::LOCK);
}
bool conquestWarCtrl::isFought() const {
  return getConquestWarState() == gConquestWarState::OPENING;
}
// Without a match the empty optional equals no kingdom, so the answer is false.
bool conquestWarCtrl::isFoughtIn(int kingdom) const { return isFought() && matchKid() == kingdom; }
double conquestWarCtrl::getLeftTime() const {
  const int state = getConquestWarState();
  return left(war()["stateEndTime"].num() +
              (state == gConquestWarState::FINISH ? waitAfter(state) : 0));
}

bool conquestWarCtrl::isPlayerConquestWarMigration() const {
  return allianceDesRead::getPlayerConquestWarMigration();
}

std::optional<double> conquestWarCtrl::getConquestWarWinBuffLefttime() const {
  // Since the time is rounded down, the buff already counts as over in its last fraction of a
  // second.
  double time = left(war()["winBuffEndTime"]);
  return time > 0 ? std::optional(time) : std::nullopt;
}

double conquestWarCtrl::getWinBuff(BuffId buffId) const {
  static const ConfigTable effects("cityEffect");
  if (!isConquestWarWinBuffActive()) return 0;
  // The first effect with this buff decides; values of several entries aren't added up.
  for (const Value& effect : effects.row("conquestWar")["effects"].table().values())
    if (effect["buff"] == buffId) return effect["value"].num();
  return 0;
}

std::optional<Queue> conquestWarCtrl::queryQueue(int queue) const {
  Value betrayal = war()["betrayal"];
  if (queue != kBetrayalQueue || !betrayal.isTable() || Queue(betrayal).getRemainTime() <= 0)
    return {};
  return Queue(betrayal);
}

void conquestWarCtrl::setState(int state, bool isWon) {
  begin(state, isWon, serviceFunctions::systemTime());
}

void conquestWarCtrl::advance() {
  const int state = getConquestWarState();
  const double now = serviceFunctions::systemTime(), end = war()["stateEndTime"].num();
  // The scores decide the winner, and a tie counts as a win for the player's kingdom. The new
  // state begins at the old end if that has passed, or now if the old state is cut short. Leaving
  // LOCK always starts from now. One call moves on by one state, even if the new one is already
  // over too.
  begin(stateAfter(state), scoreOf(war()["kid"]) >= scoreOf(war()["matchKid"]),
        state == gConquestWarState::LOCK ? now : std::min(now, end));
}

void conquestWarCtrl::begin(int state, bool isWon, double time) {
  using namespace gConquestWarState;
  // Must be read before the new state is stored, or the war would no longer look open. Only going
  // from OPENING to FINISH counts as a fought war; FINISH set from another state gets a result but
  // no history entry.
  const bool isFought = getConquestWarState() == OPENING && state == FINISH;
  const double end = endOf(state, time);
  war().set("state", state);
  war().set("stateEndTime", end);
  // Clearing the enemy makes the next PREPARE choose one again.
  if (state == NOT_MATCH) war().set("matchKid", {});
  // An enemy already set is kept. Otherwise it is a listed kingdom other than the player's own,
  // and the last such entry if there are several. Ids are compared as text because the table's
  // keys are text.
  if (state == PREPARE && !matchKid()) {
    for (const Table::Entry& kingdom : matchKingdomInfo())
      if (kingdom.key.text() != war()["kid"].text())
        war().set("matchKid", parseNumber(kingdom.key.text()));
  }
  if (state == FINISH) {
    war().set("isLastBattleWin", isWon);
    // The buff counts from when the state began, so a war finished late by `advance` leaves less
    // of it.
    if (isWon) war().set("winBuffEndTime", time + CONQUESTWAR_WIN_BUFF_LASTTIME);
    // Only the loser's capital was taken.
    endInfo()["mySelf"].table().set("beOccupy", isWon ? Value() : Value(1));
    endInfo()["enemy"].table().set("beOccupy", isWon ? Value(1) : Value());
  }
  // `time` is the war's end, so the history gets a time 4 hours earlier: 20:00 for a war that
  // ended at midnight.
  if (isFought) record(isWon, time - kFighting);
  // The event list counts down to the next war, not to the end of the state, hence the added wait.
  // FINISH, WAITING and PREPARE all appear there as preparation.
  scheduleContest(gActivityTimeActivityID::KINGDOM_BATTLE,
                  state == OPENING ? gActivityState::OPEN
                  : state == LOCK  ? gActivityState::CLOSE
                                   : gActivityState::PREPARE,
                  end + waitAfter(state));
  // Comes last, so that listeners read the finished record and schedule.
  announce("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH");
}

double conquestWarCtrl::scoreOf(KingdomId kid) const {
  return matchKingdomInfo().byId(kid)["kingdomScore"].num();
}

// Enters a fought war into the result, the history and the honour board.
void conquestWarCtrl::record(bool isWon, double time) {
  Table fought{{"time", time}};
  // One pass for each side, with opposite outcomes: if `isWon` is true, `sk` gets WIN and `tk`
  // gets LOSE.
  for (auto [kid, end, side, hasWon] : {std::tuple{war()["kid"], "mySelf", "sk", isWon},
                                        {war()["matchKid"], "enemy", "tk", !isWon}}) {
    const double score = scoreOf(kid);
    endInfo()[end].table().set("score", score);
    fought.set(side,
               Table{{"kname", matchKingdomInfo().byId(kid)["kname"]},
                     {"score", score},
                     {"result", hasWon ? gConquestWarResult::WIN : gConquestWarResult::LOSE}});
    for (const Value& kingdom : war()["honour"].table().values()) {
      if (kingdom["kid"].num() != kid.num()) continue;
      kingdom.table().set("total", kingdom["total"].num() + 1);
      // `hasWon` adds 1 or 0: 3 wins in 5 wars become 4 in 6 after a victory and 3 in 6 after a
      // defeat. A kingdom missing from the honour board isn't added.
      kingdom.table().set("win", kingdom["win"].num() + hasWon);
    }
  }
  war()["history"].table().push(fought);
}

void conquestWarCtrl::setBetrayal(double seconds) {
  // Replaces an earlier queue instead of extending it: 600 seconds set while 300 are left give
  // 600.
  war().set("betrayal", Table{{"qtype", kBetrayalQueue},
                              {"totaltime", seconds},
                              {"finishTime", serviceFunctions::systemTime() + seconds}});
  announce("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH");
}
