/*
 * Answers the arena screens' questions from the player's `arena` record, working out most results
 * on each call. arenaRead supplies the rules and config, such as unlock ranks, prices and goods.
 * Teams prepared for the next fight are kept in a setting of the player's, which takes precedence
 * over the teams in the record. Task states and the stage reward together feed the activity's
 * badge, and a message handler that lives as long as the module has the badge refreshed.
 */
#include "app/state/arena/arenaCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/items/playerGoods.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(arenaCtrl);
MODULE_OPERATION(arenaCtrl, getReportDetail);
MODULE_OPERATION(arenaCtrl, setLookReportInfo);

namespace {

// The badge counts each claimable task, plus one if a stage reward is waiting.
const FeatureEntry<ActivityRewards> rewards({gActivityTimeActivityID::ARENA_ACTIVITY, [] {
                                               const arenaCtrl& arena = module<arenaCtrl>();
                                               return arena.isUnceiveRankTaskRewardNum() +
                                                      arena.isStageReward();
                                             }});

constexpr double kListPause = 10;  // seconds between two requests for new opponents
// The setting that stores the teams that the player has set up for the next fight.
constexpr const char* kSetUp = "Game:arenaFightView:setUp~table";

// setNewcomer changes the record through the table returned here, so a table that callers may
// alter has to be copied first.
Table state() { return records("arena"); }
int constant(const char* key) { return constantRead::getValueByKey(key).integer(); }

}  // namespace

arenaCtrl::arenaCtrl() {
  VornDAddMessages(
      this,
      {"MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK"},
      [this](const Table&) {
        // Without arena tasks, a change of task rewards can't affect this badge.
        if (state()["tasks"].table().isEmpty()) return;
        announce("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
                 {{"eventID", gActivityTimeActivityID::ARENA_ACTIVITY}});
      });
}

// The handler captures `this`, so it must not outlive the module.
arenaCtrl::~arenaCtrl() { VornDRemoveMessageByTarget(this); }

// ---- rank and teams

int arenaCtrl::getCurRank() const { return state()["rank"].integer(); }
int arenaCtrl::getHistoryMaxRank() const { return state()["bestRank"].integer(); }
// Counts only soldiers who are present and not wounded, so the power can fall without a change to
// the saved teams.
double arenaCtrl::getCurPower() const {
  return arenaRead::calcFightDataPower(arenaRead::withPresent(getDefendData()));
}

std::string arenaCtrl::getRankHtmlStr(std::optional<int> rank) const {
  const int shown = rank.value_or(getCurRank());
  // Unranked players, whose rank is 0, get a text instead of a number.
  if (shown <= 0) return i18n("common_text_827");
  return VornDWrapHtmlTagByStyle(thousandsText(shown), inColor("#ffb648"));
}

std::optional<int> arenaCtrl::getUnLockRank(int index) const {
  const int rank = arenaRead::getUnLockRank(index);
  // A configured rank of 0 means that the slot has no requirement.
  return rank ? std::optional(rank) : std::nullopt;
}

arenaTeamBoard arenaCtrl::getDefendData() const {
  arenaTeamBoard board;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    const auto needed = getUnLockRank(i);
    const int best = getHistoryMaxRank();
    // Smaller ranks are better, and a best rank of 0 means never ranked. If a slot needs rank 500,
    // a best rank of 501 leaves it out and 500 includes it. The best rank counts, not the current
    // one, so falling back doesn't close a slot.
    if (needed && (best <= 0 || best > *needed)) continue;
    board.team(i, arenaRead::ownTeam(state()["defend"].table().byId(i).table()));
  }
  return board;
}

Table arenaCtrl::fightTeams() const {
  const Table setUp = VornDConfigGet(kSetUp, {.byUID = true}).table();
  // The record's teams serve until the player has stored a set-up.
  return setUp.isEmpty() ? state()["fight"].table() : setUp;
}

void arenaCtrl::keepFightTeams(const Table& teams, const Table& before) {
  // asChosen takes heroes used in the new teams out of the earlier ones, and keeps the saved
  // soldier numbers of a team that was sent unchanged.
  VornDConfigSet(kSetUp, arenaRead::asChosen(teams, before), {.byUID = true});
}

arenaTeamBoard arenaCtrl::getFightData() const {
  arenaTeamBoard board;
  const Table kept = fightTeams();
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (kept.byId(i).isTable()) board.team(i, arenaRead::ownTeam(kept.byId(i).table()));
  return board;
}

bool arenaCtrl::isWaitConfigArmy() const {
  // withPresent empties a team that has no soldiers available, so a slot whose defenders are all
  // wounded counts as waiting too.
  const arenaTeamBoard board = arenaRead::withPresent(getDefendData());
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (board.isOpen(i) && board.team(i).isEmpty()) return true;
  return false;
}

void arenaCtrl::setNewcomer() {
  Table arena = state();
  for (const char* none : {"rank", "bestRank"}) arena.set(none, 0);
  for (const char* kept : {"records", "earlier", "defend", "fight", "stageReward", "opponents"})
    arena.set(kept, Table());
  // The setting has to be emptied along with the record, because fightTeams would otherwise go on
  // returning the old set-up.
  VornDConfigSet(kSetUp, Table(), {.byUID = true});
}

// ---- the day's counters

bool arenaCtrl::isDataDirty() const {
  return !serviceFunctions::isSameDayByServerTimeZone(state()["day"].num());
}

arenaCtrl::FightCount arenaCtrl::getSubFightCount() const {
  const int perDay = constant("TRIAL_CHALLENGE_NUM");
  // Bought fights extend the day's allowance: with 5 per day, 2 bought and 6 fought, 1 is left.
  const int left = perDay + state()["boughtFights"].integer() - state()["fights"].integer();
  return {std::max(0, left), perDay};
}

arenaCtrl::FightPrice arenaCtrl::getBuyFightNumGold() const {
  const int bought = state()["boughtFights"].integer();
  // The number already bought is the place in the price list, so after 2 purchases the third price
  // applies. No price means that the list is used up.
  const auto price = arenaRead::getFightPrice(bought);
  // When no more fights can be bought, the price of the last one is still shown.
  return {price.has_value(), price ? *price : arenaRead::getFightPrice(bought - 1).value_or(0)};
}

int arenaCtrl::getSubRewardCount() const {
  // `paidFights` is subtracted from the daily limit, and the result never drops below 0.
  return std::max(0, constant("TRIAL_REWARD_NUM") - state()["paidFights"].integer());
}

// ---- the ranking and the opponents

std::optional<double> arenaCtrl::getRefreshDownTime() const {
  // With a list from second 100 and the time at 103.5, 6.5 seconds remain and 7 are returned.
  // Rounding up keeps the countdown from reaching 0 while the pause still lasts.
  const double left = state()["listTime"].num() + kListPause - serviceFunctions::systemTime();
  return left > 0 ? std::optional(std::ceil(left)) : std::nullopt;
}

Request arenaCtrl::reqFightList(bool isNew) {
  const Request list = fightList(isNew);
  // The screen repeats the request for the present opponents by itself, so the player isn't told if
  // one is lost.
  return isNew ? tellLoss(list) : hideLoss(list);
}

Tab arenaCtrl::tabReqFightList(bool isNew) {
  return {{"s1",
           [this, isNew](Context& c) {
             c.call(tabRequest(&arenaCtrl::reqFightList, isNew), "s2", {"reply"});
           }},
          {"s3", [](Context& c) {
             // A failed request produces no output, so the caller has to cope with getting
             // nothing.
             if (c.v["reply"]["err"] == gErrDef::Err_None) c.output({c.v["reply"]});
           }}};
}

// ---- fights

List<arenaBattleRecord> arenaCtrl::getRecords() const {
  // The copy is deep, so a screen can change the records it gets without touching the stored ones.
  return state()["records"].table().deepCopy();
}

Mail arenaCtrl::processMailInfo(const Mail& mail, bool isRedis) const {
  // The flag goes on a copy; the mail that was passed in doesn't receive it.
  Mail prepared = mail.table.copy();
  prepared.table.set("isRedis", isRedis);
  return prepared;
}

Table arenaCtrl::getReportDetail(const std::string& reportKey) const {
  // Searches the rounds of every stored record and stops at the first match. An unknown key gives
  // an empty table.
  for (const arenaBattleRecord& record : List<arenaBattleRecord>(state()["records"].table()))
    for (const arenaRoundReport& round : record.briefReports().data())
      if (round.recordKey() == reportKey)
        return {{"attack", round.attackLeft().copy()}, {"defend", round.defendLeft().copy()}};
  return {};
}

// ---- rewards

Table arenaCtrl::getSortedTaskData() const {
  std::vector<Table> tasks;
  for (const Value& id : state()["tasks"].table().values())
    if (auto task = module<taskCtrl>().getTaskCellByDynamicId(id))
      tasks.push_back({{"id", task->taskId()}, {"status", task->status()}, {"dynamicId", id}});
  // Claimable tasks sort as 0, unfinished ones as 1 and claimed ones as 2. The sort is stable, so
  // tasks of equal status keep their stored order.
  std::ranges::stable_sort(tasks, {}, [](const Table& task) {
    const int status = task["status"].integer();
    return status == gTaskStatus::COMPLETE ? 0 : status == gTaskStatus::REWARD ? 2 : 1;
  });
  return Table::listOf(tasks);
}

// With no tasks both the count and the list's size are 0, so isTaskAllReceive is then true.
int arenaCtrl::countTasks(int status) const {
  const Table tasks = getSortedTaskData();
  return int(std::ranges::count_if(tasks.values(),
                                   [&](const Value& task) { return task["status"] == status; }));
}

Table arenaCtrl::getStageRankReward() const { return state()["stageReward"].table().copy(); }

// ---- shop

double arenaCtrl::getArenaCoin() const { return playerGoods::count(arenaRead::scoreId()); }
int arenaCtrl::getShopRefreshNum() const { return state()["shopRefreshes"].integer(); }

List<arenaGoods> arenaCtrl::getRandomGoods() const {
  List<arenaGoods> shown;
  // The pool is a deep copy of the config, so the changes to the goods below don't reach the
  // config.
  const List<arenaGoods> pool = arenaRead::randomGoods();
  for (const arenaGoods& drawn : List<arenaGoods>(state()["randomGoods"].table()))
    for (arenaGoods goods : pool) {
      // The record says which goods were drawn and how many were bought; the rest comes from the
      // pool. Drawn goods that the pool lacks are left out.
      if (goods.shopId() != drawn.shopId()) continue;
      // Numbered by place in the result, from 1, so goods left out cause no gap.
      goods.index(shown.size() + 1);
      goods.buyNum(drawn.buyNum());
      shown.push(goods);
    }
  return shown;
}

std::optional<int> arenaCtrl::getGoodsBuyNum(int shopId) const {
  const Value bought = state()["boughtGoods"].table().byId(shopId);
  // Nothing means that no purchase is recorded, which callers can tell from a recorded 0.
  return bought.isNothing() ? std::nullopt : std::optional(bought.integer());
}

int arenaCtrl::getGoodsIndex(int shopId) const {
  int index = 0;
  for (const arenaGoods& goods : arenaRead::staticGoods())
    if (++index; goods.shopId() == shopId) return index;
  return 0;
}

bool arenaCtrl::isShopRedPoint() const {
  const double seen = VornDConfigGet("Game:arenaShopView:redPoint~integer", {.byUID = true}).num();
  // Compares times, so the badge returns as soon as the goods are newer than the stored moment.
  return state()["goodsTime"].num() > seen;
}
