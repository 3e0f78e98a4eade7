/*
 * Turns the state of the schedule and of the events' own controllers into entries for the activity
 * centre. `eventFuncList` maps event ids to builders: events that follow the schedule alone get
 * one made from a table row, while the others have a function that checks conditions of its own. A
 * builder returns nothing if the event isn't to be listed. Otherwise it usually starts the event's
 * countdown through `clientEventMgr::addEventTimer` and returns an entry with the text that goes
 * with it. The countdown isn't part of the entry, so both must be given the same id.
 */
#include "app/common/device/deviceInfo.h"
#include "app/common/language/i18n.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/kingRisesDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/schedule/activityCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/base/error.h"
#include "engine/system/native.h"

using namespace gACtivityCenterUIEnum;
using Event = std::optional<EventDescriptor>;

namespace {

// Text keys for a countdown to the start and to the end of an event.
constexpr const char *kToStart = "common_text_606", *kToEnd = "common_text_607";

// ---- events whose entry depends only on the schedule

struct Scheduled {
  int id;
  const char *name, *des, *icon, *bg;
  bool onlyOpen = false;  // not listed before it opens
};
// Names and descriptions are text keys, translated when an entry is built. Rows without the last
// value are also listed while upcoming. Each id should have one row, since a later row would
// replace the earlier one in `eventFuncList`.
constexpr Scheduled kScheduled[] = {
    {START_WORK_REAWARD, "common_text_3775", "common_text_3775", "icon_sunday_monday.png",
     "bg_sunday_monday.png"},
    {DRAW_CARD_ACTIVITY, "luckcard_title_01", "common_text_3775", "icon_sunday_monday.png",
     "bg_sunday_monday.png"},
    {DAILY_GOALS_KILL_NPC, "common_text_3776", "common_text_3776", "icon_daily_target_monster.png",
     "bg_activity_monster.png"},
    {DAILY_GOALS_TRAIN_ARMY, "common_text_3777", "common_text_3777", "icon_daily_target_army.png",
     "bg_Daily_target.png"},
    {DAILY_GOALS_COLL_RES, "common_text_3778", "common_text_3778", "icon_daily_target_collect.png",
     "bg_activity_collect.png"},
    {KING_RETURN_ACTIVITY, "common_text_3174", "common_text_2649", "icon_activity_King_Back.png",
     "bg_activity_show_King_Back.png"},
    {COLLECT_WORDS_ACTIVITY, "common_text_3638", "common_text_3638",
     "icon_activity_show_collect_words.png", "bg_activity_show_9000059.png"},
    {NOVICE_GIFT_ACTIVITY, "common_text_2784", "common_text_2792",
     "icon_activity_show_recruitsupplies.png", "bg_activity_show_recruitsupplies.png"},
    {BACK_GOLD_ACTIVITY_COST, "common_text_2889", "common_text_2890", "icon_activity_gold_back.png",
     "bg_activity_gold_back.png"},
    {BACK_GOLD_ACTIVITY_RECEIVE, "common_text_2889", "common_text_2891",
     "icon_activity_gold_back.png", "bg_activity_gold_back.png"},
    {FLOWER_ACTIVITY_RANK, "common_text_3430", "common_text_3430", "icon_activity_show_flower.png",
     "bg_activity_show_flower.png"},
    {EXCHANGE_MALL, "common_text_1809", "common_text_1854", "icon_activity_exchange_01.png",
     "bg_activity_exchange_01.png"},
    {GROUP_BUY, "common_text_1813", "common_text_1852", "icon_activity_groupbuy_01.png",
     "bg_activity_groupbuy_01.png"},
    {PICK_LIGHT, "common_text_1805", "common_text_1853", "icon_activity_starlamp_01.png",
     "bg_activity_starlamp_02.png"},
    {RED_PACKAGE_ACTIVITY, "common_text_4097", "common_text_4098", "icon_activity_show_9001069.png",
     "bg_activity_show_9001069.png"},
    {ABC_CLUB, "common_text_2072", "common_text_2075", "icon_activity_show_wordclub.png",
     "bg_activity_show_wordclub.png"},
    {SIEGE_COMBAT, "activityname_15", "activityDes_15", "icon_attack_monster_show_enter.png",
     "bg_attack_monster_show.png"},
    {TREASUREBOWL_ACTIVITY, "common_text_3549", "common_text_3550",
     "icon_activity_TreasureBowl.png", "bg_activity_show_TreasureBowl.png"},
    {SNATCH_ACTIVITY, "common_text_2572", "common_text_2586", "icon_activity_show_lottery.png",
     "bg_activity_show_lottery_02.png"},
    {KING_GROUP_BUY_ACTIVITY, "common_text_3485", "common_text_3485",
     "icon_activity_KingGroupbuy.png", "bg_activity_show_KingGroupbuy.png"},
    {SIGN_REWARD_ACTIVITY, "activityname_19", "common_text_2878", "icon_activity_show_signin.png",
     "bg_activity_show_signin.png"},
    {RECHARGE_ALLIANCE_ACTIVITY, "common_text_2637", "common_text_2638",
     "icon_activity_show_9000033.png", "bg_activity_show_9001029.png", true},
    {CASTLE_UPGRADE_ACTIVITY, "common_text_2648", "common_text_2649",
     "icon_activity_show_Pursue_man.png", "bg_activity_show_Pursue_man.png"},
    {LUCKYDAY_ACTIVITY, "common_text_2672", "common_text_2756", "icon_activity_show_luckyDay.png",
     "bg_activity_show_luckyDay.png"},
    {PERSON_LIMITED_TIME_ACTIVITY, "common_text_2641", "common_text_2642",
     "icon_activity_show_individual_competition.png",
     "bg_activity_show_individual_competition.png"},
    {DEVELOP_ARMAMENT_ACTIVITY, "common_text_2645", "common_text_2644",
     "icon_activity_show_Development_army.png", "bg_Development_army.png"},
    {CRAZY_GET_POINT_ACTIVITY, "common_text_3040", "common_text_3040",
     "icon_activity_show_9001039.png", "bg_activity_show_9001039.png"},
    {CONTINUE_RECHARGE, "common_text_2203", "common_text_2203",
     "icon_activity_show_7day_recharge.png", "bg_activity_show_7day_recharge.png", true},
    {GORGEOUS_CASTLE_ACTIVITY, "common_text_3429", "common_text_3429",
     "icon_activity_show_9001045.png", "bg_activity_show_9001045.png"},
    {SERVER_EXP_DOUBLE_ACTIVITY, "common_text_3952", "common_text_3952",
     "icon_activity_show_9001068.png", "bg_activity_9001068.png"},
};

EventBuilder builderOf(const Scheduled& event) {
  // The builder keeps a reference to the row, not a copy, so the row has to outlive it; those of
  // `kScheduled` do, having static storage. The texts are translated at each call, not when the
  // builder is made.
  return [&event] {
    NormalEvent info{event.id, i18n(event.name), i18n(event.des), event.icon, event.bg};
    return event.onlyOpen ? clientEventMgr::addNormalOnlyOpenEvent(info)
                          : clientEventMgr::addNormalEvent(info);
  };
}

// ---- events with rules of their own

int stateOf(int id) { return module<activityShowCtrl>().getStateByID(id); }

// Starts the countdown under the entry's id. A missing countdown throws instead of being ignored,
// so the calling builder ends there and returns no entry whose time has nothing to count.
void countDown(int id, const std::optional<Countdown>& queue) {
  if (!queue) throw Error("no countdown");
  clientEventMgr::addEventTimer(id, queue->getRemainTime());
}
// For answers of `askModule`: one that isn't a table counts as no countdown and therefore throws.
void countDown(int id, const Value& queue) {
  countDown(id, queue.isTable() ? std::optional<Countdown>(queue) : std::nullopt);
}
// Counts down to the end of the event's current state in the schedule.
void countDown(int id) { countDown(id, module<activityShowCtrl>().getTimeInfoByID(id)); }

// Takes a text key, which is stored untranslated, whereas `message` takes the finished text.
EventTime until(const std::string& textKey) { return {"showTime", textKey}; }
EventTime message(const std::string& text) { return {"showMsg", {}, {}, text}; }
EventTime noTime() { return {"noMsg"}; }

struct Look {
  const char *name, *des, *icon, *bg;  // text keys and pictures
};
// The name and description in `look` are keys and are translated here. The 0 is the event type,
// which is 1 only for the common events of the configuration.
EventDescriptor entry(int id, int state, const EventTime& time, const Look& look) {
  return {id, state, 0, time, i18n(look.name), i18n(look.des), look.icon, look.bg};
}

Event sevenDayRecharge() {
  if (!askModule("rechargeGiftDataModuleAPI", "isSevenDaysOpen").isTrue()) return {};
  // The module gives the time left as a number, not as a countdown, so `countDown` can't be used
  // here.
  clientEventMgr::addEventTimer(SEVENDAY_RECHARGE_ACTIVITY,
                                askModule("rechargeGiftDataModuleAPI", "get7DLeftTime").num());
  // The key stays empty because `timerFun` makes the line instead, putting the time left into the
  // text of `kToEnd`.
  EventTime time = until({});
  time.timerFun = [](const std::string& left) { return i18n(kToEnd, {{"time", left}}); };
  return entry(SEVENDAY_RECHARGE_ACTIVITY, gActivityState::OPEN, time,
               {"common_text_3789", "common_text_3789", "icon_recharge_sevenDay.png",
                "bg_activity_sevenDay.png"});
}

// Follows the contest's own state, not the schedule's. An open contest shows its stage as a
// message and starts no countdown here; in the other listed states the entry counts down to a
// start.
Event strongestLord() {
  const activityCtrl& contest = module<activityCtrl>();
  const int state = contest.activityState();
  const Look look{"common_text_605", "common_text_608", "icon_activity_match.png",
                  "bg_activity_03.png"};
  if (state == gActivityState::OPEN) {
    std::string section =
        askModule("kingsOrderRead", "getSectionName", {contest.curActivityID()}).text();
    // In stage 2 of 5, {cur} is 2 and {max} is 5. The section's name arrives as a text key, so it
    // is translated before it is put in.
    std::string stage =
        i18n("common_text_628",
             {{"cur", contest.curStage()}, {"max", contest.totalStage()}, {"name", i18n(section)}});
    EventDescriptor event = entry(STRONGEST_LORD, state, message(stage), look);
    // The stage replaces the description from `look`, so the entry carries it twice: as the time
    // message and as the description.
    event.eventDes = stage;
    return event;
  }
  // PREPARE and CLOSE both count down with `kToStart`, each on the countdown that the contest
  // holds for that state. The entry keeps the real state, so the two can still be told apart.
  if (state != gActivityState::PREPARE && state != gActivityState::CLOSE) return {};
  countDown(STRONGEST_LORD, contest.queryQueue(state));
  return entry(STRONGEST_LORD, state, until(kToStart), look);
}

Event rome() {
  const romeActivityCtrl& raid = module<romeActivityCtrl>();
  const bool isOpen = raid.activityState() == gRomeActivityState::OPEN;
  const std::optional<Countdown> queue = raid.queryQueue(raid.activityState());
  // A missing countdown is normal here and must be caught before `countDown`, which would throw.
  if (!queue) return {};  // no raid is scheduled
  countDown(ROME_ACTIVITY, queue);
  // The raid's states are reduced to two: whatever isn't OPEN is reported as CLOSE, yet is still
  // listed, with a countdown to the start.
  return entry(
      ROME_ACTIVITY, isOpen ? gActivityState::OPEN : gActivityState::CLOSE,
      until(isOpen ? kToEnd : kToStart),
      {"common_text_1222", "common_text_1220", "icon_activity_Roman.png", "bg_activity_06.png"});
}

Event mobilization() {
  constexpr int id = ALLIANCE_MOBILIZATION_ACTIVITY;
  using namespace gMobilizationActivityStatus;
  // The schedule has to be open first; after that the activity's own status decides. The entry can
  // therefore say PREPARE while the schedule says OPEN.
  if (stateOf(id) != gActivityState::OPEN) return {};
  const MobilizationStatus activity = module<playerMobilizationCtrl>().getActivityStatus();
  const int status = activity.status();
  if (status == ACTIVITY_CLOSE) return {};
  const bool isPreparing = status == ACTIVITY_PREPAREING;
  // Each phase has a countdown of its own. A status that is neither closed, preparing nor open
  // uses `closetime`, and its entry still says OPEN with a countdown to the end.
  countDown(id, isPreparing               ? activity.preparetime()
                : status == ACTIVITY_OPEN ? activity.calculatetime()
                                          : activity.closetime());
  return entry(id, isPreparing ? gActivityState::PREPARE : gActivityState::OPEN,
               until(isPreparing ? kToStart : kToEnd),
               {"mail_text_417", "mail_text_417", "icon_activity_show_9000058.png",
                "bg_activity_show_9000058.png"});
}

Event monsterPalace() {
  constexpr int kEliteOpen = 1, kEliteClosed = 2;
  if (!askModule("monsterpalaceCtrl", "getActivityStatus").isTrue()) return {};
  const int elite = askModule("monsterpalaceCtrl", "getEliteChallengeStatus").integer();
  // Both accepted phases use the same countdown, `getEliteQueuetimer`, and differ only in the text
  // key. Any other status leaves before the countdown is asked for.
  if (elite != kEliteOpen && elite != kEliteClosed) return {};
  countDown(MONSTERPALACE_ACTIVITY, askModule("monsterpalaceCtrl", "getEliteQueuetimer"));
  return entry(MONSTERPALACE_ACTIVITY, stateOf(MONSTERPALACE_ACTIVITY),
               until(elite == kEliteOpen ? "common_text_3264" : "common_text_3265"),
               {"common_text_3263", "common_text_3263", "icon_activity_show_dungeon.png",
                "bg_activity_show_magicpalace.png"});
}

Event accumulation() {
  using namespace gCumuActivityType;
  if (stateOf(CUMU_ACTIVITY) != gActivityState::OPEN) return {};
  const int kind = askModule("cumuActiveCtrl", "getType").integer();
  const std::string platform = Native::current().platform();
  const bool isForAll = kind == CUMURECHARGE || kind == CUMUCONSUM;
  const bool isForIos = kind == IOS_CUMURECHARGE || kind == IOS_CUMUCONSUM;
  const bool isForAndroid = kind == ANDROID_CUMURECHARGE || kind == ANDROID_CUMUCONSUM;
  // A kind is either for all players or for one platform. An iOS kind on Android gives no entry,
  // and neither does a kind that isn't named above.
  if (!isForAll && !(isForIos && platform == "ios") && !(isForAndroid && platform == "android"))
    return {};
  countDown(CUMU_ACTIVITY);
  // Relies on recharge kinds having odd numbers and consumption kinds even ones: 3 % 2 is 1 and
  // selects the recharge look, 4 % 2 is 0 and selects the other. A kind added to
  // `gCumuActivityType` has to keep to this.
  const bool isRecharge = kind % 2 == 1;
  return entry(CUMU_ACTIVITY, gActivityState::OPEN, until(kToEnd),
               isRecharge
                   ? Look{"mail_text_87", "mail_text_87", "icon_activity_show_cumu_recharge.png",
                          "bg_activity_show_cumu_recharge.png"}
                   : Look{"mail_text_88", "mail_text_88", "icon_activity_show_cumu_comsum.png",
                          "bg_activity_show_cumu_comsum.png"});
}

Event growthFund() {
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  if (!schedule.isShowGropupFundPage()) return {};
  const int state = stateOf(GROWUPFUND);
  // Showing the page and showing its time are separate questions, so the entry may stand without a
  // time. The countdown is started only if the time is shown; starting it regardless could throw
  // and lose the entry.
  EventTime time = noTime();
  if (schedule.isShowGropupFundTime()) {
    countDown(GROWUPFUND);
    time = until(clientEventMgr::judgeIsOnShow(state));
  }
  return entry(
      GROWUPFUND, state, time,
      {"common_text_2560", "common_text_2561", "icon_activity_growup.png", "bg_growUp_01.png"});
}

Event surprisedDrop() {
  if (!module<activityShowCtrl>().isSurprisedDropOpenOrPrepare()) return {};
  // The check above also accepts an event in preparation, but the entry says OPEN in both cases
  // and shows no time.
  return entry(
      SURPRISED_DROP, gActivityState::OPEN, noTime(),
      {"common_text_3530", "common_text_3530", "icon_amazingDrop_01.png", "bg_amazingDrop_01.png"});
}

Event escort() {
  // Upcoming events are listed too. As the entry shows no time, no countdown is started.
  if (stateOf(ESCORT) == gActivityState::CLOSE) return {};
  return entry(ESCORT, stateOf(ESCORT), noTime(),
               {"common_text_2465", "common_text_2464", "icon_activity_show_escort.png",
                "bg_activity_show_escort.png"});
}

// A ranking of the players on the same platform, iOS or Android. Its entry has the id IOS_RANK, but
// in the schedule it has the id that `ramadanRankCtrl` returns.
Event deviceRank() {
  const Value running = askModule("ramadanRankCtrl", "getActivityID");
  const std::string platform = Native::current().platform();
  // The test for nothing comes first, so that the schedule is asked only if a ranking is running.
  // It is asked with the returned id, not with IOS_RANK.
  if (running.isNothing() || stateOf(running.integer()) != gActivityState::OPEN) return {};
  if (platform != "ios" && platform != "android") return {};
  std::string tip = askModule("deviceRankRead", "getEventInfo", {running})["shortTip"].text();
  // The time is looked up under the schedule's id but counted under IOS_RANK, the id of the entry.
  // The short form `countDown(IOS_RANK)` would use IOS_RANK for the lookup as well.
  countDown(IOS_RANK, module<activityShowCtrl>().getTimeInfoByID(running));
  EventDescriptor event =
      entry(IOS_RANK, gActivityState::OPEN, until(kToEnd),
            isios() ? Look{"mail_text_173", "common_text_1876", "icon_acyivity_rank_ios.png",
                           "bg_activity_03.png"}
                    : Look{"mail_text_177", "common_text_1876", "icon_acyivity_rank_android.png",
                           "bg_activity_03.png"});
  // The ranking's own tip, if it has one, replaces the general description.
  if (!tip.empty()) event.eventDes = i18n(tip);
  return event;
}

Event clickPraise() {
  const int state = stateOf(CLICK_PRAISE);
  if (state == gActivityState::CLOSE) return {};
  // The answer has to equal false for the event to be listed, so after the player has collected
  // the reward the next build leaves it out.
  if (!(askModule("clickPraiseCtrl", "isAlreadyGet") == false)) return {};
  countDown(CLICK_PRAISE);
  // CLOSE has already returned above, so `judgeIsOnShow` can't give an empty key here.
  return entry(CLICK_PRAISE, state, until(clientEventMgr::judgeIsOnShow(state)),
               {"common_text_2589", "common_text_2590", "icon_activity_show_LikeUs.png",
                "bg_activity_show_LikeUs.png"});
}

Event madeleineLottery() {
  const int state = stateOf(MADELEINE_LOTTERY_ACTIVITY);
  if (state == gActivityState::CLOSE) return {};
  // A fixed text for the state takes the place of a countdown, so none is started.
  return entry(MADELEINE_LOTTERY_ACTIVITY, state, message(clientEventMgr::returnEventState(state)),
               {"common_text_2621", "common_text_2622", "icon_activity_show_Madeleine.png",
                "bg_activity_show_Madeleine.png"});
}

// One body for two events that share a controller and a look. The id is a template parameter, so
// each instance takes no arguments and fits `EventBuilder` as it is.
template <int id>
Event newKing() {
  if (stateOf(id) != gActivityState::OPEN) return {};
  const int status = askModule("newKingRisesCtrl", "getActivityStatus").integer();
  // While the schedule is open, the controller's status selects the phase: OPEN counts down on
  // `getRewardQueue`, CALCULATE on `getCloseQueue` with a text of its own. Any other status gives
  // no entry.
  const bool isCounted = status == gKingRisesActivityStatus::CALCULATE;
  if (!isCounted && status != gKingRisesActivityStatus::OPEN) return {};
  countDown(id, askModule("newKingRisesCtrl", isCounted ? "getCloseQueue" : "getRewardQueue"));
  return entry(id, gActivityState::OPEN, until(isCounted ? "common_text_3721" : kToEnd),
               {"common_text_3717", "common_text_3717", "icon_activity_king_road.png",
                "bg_activity_king_road.png"});
}

Event legendLord() {
  const int state = stateOf(LEGEND_LORD);
  // A castle at exactly `CASTLE_LV6_LIMITED` passes; below it the event is hidden altogether, even
  // while upcoming.
  if (gGetCastleLv() < CASTLE_LV6_LIMITED || state == gActivityState::CLOSE) return {};
  // Started before the phase is known, so it also runs during SETTLE, where the entry shows no
  // time. Without a countdown in the schedule it throws, whatever the phase.
  countDown(LEGEND_LORD);
  const Look look{"common_text_4207", "common_text_4207", "icon_activity_legendaryking.png",
                  "bg_activity_lord.png"};
  if (state == gActivityState::PREPARE) return entry(LEGEND_LORD, state, until(kToStart), look);
  // The schedule's state doesn't tell a running event from one being settled, so `curState` does.
  // A value that is neither gives no entry.
  switch (module<activityShowCtrl>().getParamByID(LEGEND_LORD)["curState"].integer()) {
    case ACTIVITY_STATE::ACTIVE:
      return entry(LEGEND_LORD, state, until(kToEnd), look);
    case ACTIVITY_STATE::SETTLE:
      return entry(LEGEND_LORD, state, noTime(), look);
    default:
      return {};
  }
}

// Unlike `entry`, takes texts that are already translated. An empty `timeKey` means that the event
// isn't to be listed. It has to be tested before `countDown`, which would throw for an event that
// has no countdown in the schedule.
Event normalEvent(const NormalEvent& info, int state, const std::string& timeKey) {
  if (timeKey.empty()) return {};
  countDown(info.eid);
  return EventDescriptor{info.eid,  state,    0,         until(timeKey),
                         info.name, info.des, info.icon, info.bg};
}

}  // namespace

std::string clientEventMgr::judgeIsOnShow(int state) {
  if (state == gActivityState::CLOSE) return {};
  // Any state besides OPEN and CLOSE is treated as upcoming.
  return state == gActivityState::OPEN ? kToEnd : kToStart;
}

// Differs from `judgeIsOnShow` for upcoming events: PREPARE gives an empty key, and `normalEvent`
// then returns nothing.
std::string clientEventMgr::judgeIsOnlyOpenOnShow(int state) {
  return state == gActivityState::OPEN ? kToEnd : "";
}

// Returns translated text, not a key, so the result can go straight into `message`.
std::string clientEventMgr::returnEventState(int state) {
  if (state == gActivityState::PREPARE) return i18n("common_text_608");
  return i18n(state == gActivityState::OPEN ? "common_text_1516" : "common_text_2486");
}

Event clientEventMgr::addNormalEvent(const NormalEvent& info) {
  return normalEvent(info, stateOf(info.eid), judgeIsOnShow(stateOf(info.eid)));
}

Event clientEventMgr::addNormalOnlyOpenEvent(const NormalEvent& info) {
  return normalEvent(info, stateOf(info.eid), judgeIsOnlyOpenOnShow(stateOf(info.eid)));
}

const std::map<int, EventBuilder>& clientEventMgr::eventFuncList() {
  // Filled once, at the first call, and shared from then on. It holds functions and no entries, so
  // calling a builder later still reads the state of that moment.
  static const std::map<int, EventBuilder> builders = [] {
    std::map<int, EventBuilder> all;
    // `event` has to stay a reference to the table's row: a copy would be gone after each round,
    // while its builder still referred to it.
    for (const Scheduled& event : kScheduled) all[event.id] = builderOf(event);
    // `insert` doesn't replace existing keys. An event that also had a row in `kScheduled` would
    // keep the builder made from it, and its function here would not be called; giving an event
    // rules of its own means removing its row.
    all.insert({{SEVENDAY_RECHARGE_ACTIVITY, &sevenDayRecharge},
                {STRONGEST_LORD, &strongestLord},
                {ROME_ACTIVITY, &rome},
                {ALLIANCE_MOBILIZATION_ACTIVITY, &mobilization},
                {MONSTERPALACE_ACTIVITY, &monsterPalace},
                {CUMU_ACTIVITY, &accumulation},
                {GROWUPFUND, &growthFund},
                {SURPRISED_DROP, &surprisedDrop},
                {ESCORT, &escort},
                {IOS_RANK, &deviceRank},
                {CLICK_PRAISE, &clickPraise},
                {MADELEINE_LOTTERY_ACTIVITY, &madeleineLottery},
                {NEW_KING_RISES_ACTIVITY, &newKing<NEW_KING_RISES_ACTIVITY>},
                {NEW_KING_RISES_ACTIVITY_NORMAL, &newKing<NEW_KING_RISES_ACTIVITY_NORMAL>},
                {LEGEND_LORD, &legendLord}});
    return all;
  }();
  return builders;
}
