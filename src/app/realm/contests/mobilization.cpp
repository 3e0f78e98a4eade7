// The alliance mobilisation: its rounds, the tasks that members take, and who scores.

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/tasks.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/contests/contestSchedule.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "engine/system/digest.h"

namespace {

using namespace gMobilizationTaskStatus;
using namespace gMobilizationActivityStatus;

constexpr double kHour = 3600, kDay = 24 * kHour;
constexpr double kOpen = 4 * kDay;
constexpr double kRegeneration = 1800;  // seconds until a deleted task is replaced
constexpr int kChangeLeague = 3;        // how many alliances of a group rise, and how many fall
constexpr int kQuestKinds[] = {501, 502, 503, 504, 505, 506, 507};

// In both tables, `deed` is a PlayerDeed.
const ConfigTable taskKinds("mobilizationTask"), questKinds("task");

playerMobilizationCtrl& mobilization() { return module<playerMobilizationCtrl>(); }
Table state() { return records("mobilization"); }
Table alliance() { return state()["alliance"].table(); }
Table personal() { return state()["personal"].table(); }
MobilizationTask current() { return personal()["curmission"]; }

double preparing() {
  return activityTimeRead::getLead(gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY);
}
double settling() {
  return activityTimeRead::getTail(gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY);
}

Table countdown(double seconds) {
  return {{"finishTime", serviceFunctions::systemTime() + seconds}};
}

bool isOver(const std::optional<Countdown>& time) { return time && time->getRemainTime() <= 0; }

void tellRewards() {
  push("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
       {{"eventID", gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY}});
}

void log(int operateType, int tasktypeid, const std::string& name) {
  state()["log"].table().insert(
      1, Table{{"operateType", operateType}, {"tasktypeid", tasktypeid}, {"name", name}});
  push("MESSAGE_ALLIANCE_NEW_TASK_LOG");
}

void logOwn(int operateType, int tasktypeid) {
  log(operateType, tasktypeid, module<realmWorld>().own().uinfo().nickName());
}

void score(double points) {
  for (const char* score : {"score", "psnScore"})
    alliance().set(score, alliance()[score].num() + points);
  push("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE");
}

// Replaces the task by a random one.
void renew(MobilizationTask task) {
  const Table kinds = mobilizationltCtrl::getTaskIds();
  const int kind = kinds[Random::whole(1, kinds.size())].integer();
  const Table info = mobilizationltCtrl::getTaskInfo(kind);
  task.tasktypeid(kind);
  task.point(info["point"].num());
  task.conditionnum(info["num"].num());
  task.lasttime(info["lasttime"].num());
  task.deltime(0);
  task.table.set("generatetime", {});
}

// Replaces the quests. Gives the rewards of those that are finished, and returns them: {id, count,
// id, count, …}.
Table renewQuests(int round) {
  Table given;
  const Table quests = mobilization().getPsnMissionDta();
  int kind = round * quests.count();
  for (const Table::Entry& e : quests) {
    Table quest = e.value.table();
    quest.set("id", kQuestKinds[kind++ % std::size(kQuestKinds)]);
    for (const Value& part : tasks::replace(quest["dynamicId"], quest["id"]).values())
      given.push(part);
  }
  return given;
}

// ---- rounds

// For each stage, the player can choose one of the goods that its row names.
Table stageOptions(int league) {
  Table stages;
  for (const Value& row : mobilizationltCtrl::getNewStageReward(league).values()) {
    Table options;
    for (const auto& [id, count] : pairsOf(row["reward"].table()))
      options.push(Table{{"index", options.size() + 1},
                         {"stage", row["stage"]},
                         {"reward", Table::list({id, count})}});
    stages.push(options);
  }
  return stages;
}

// Begins a round in the league that the last round led to, without the scores and tasks of that
// round.
void beginRound() {
  for (Table record : {alliance(), personal()}) record.set("matchlev", alliance()["newmatchlev"]);
  for (const char* count : {"score", "psnScore", "refresh"}) alliance().set(count, 0);
  for (const char* count : {"buymissiontimes", "totalmissiontimes"}) personal().set(count, 0);
  current().taskstatus(TASK_STATUS_TASK_NIL);
  personal().merge({{"awardInfo", Table()},
                    {"awardListInfo", stageOptions(alliance()["matchlev"].integer())},
                    {"choices", Table()}});
  state().set("log", Table());
  for (const char* ranking : {"groupRanking", "memberRanking"})
    for (const Value& entry : state()[ranking].table().values()) entry.table().set("score", 0);
}

// An alliance without a place in the group takes over the place of the player's former alliance, or
// gets a new one.
void joinGroup(double aid, const Value& former) {
  Table group = state()["groupRanking"].table();
  const std::vector<Value> places = group.values();
  auto has = [](const Value& owner) {
    return [owner](const Value& place) { return place["aid"] == owner; };
  };
  if (std::ranges::any_of(places, has(aid))) return;
  const auto left = std::ranges::find_if(places, has(former));
  left != places.end() ? left->table().set("aid", aid)
                       : void(group.push(Table{{"aid", aid}, {"score", 0}}));
}

// The player takes part with the alliance that they are in when the tasks begin, and with its
// members at that time.
void enter() {
  const realmWorld& world = module<realmWorld>();
  const Value former = state()["originAid"];
  const auto own = world.alliance(world.own().minfo().aid());
  const double aid = own ? double(own->property().aid()) : 0;
  renewQuests(0);
  state().set("originAid", aid);
  Table name, members;
  if (own) {
    name = {{"abbr", own->property().abbr()}, {"name", own->property().name()}};
    for (const Value& uid : own->memberlist().values())
      members.push(Table{{"uid", uid}, {"score", 0}});
  }
  alliance().set("allianceInfo", name);
  personal().set("allianceinfo", name);
  state().set("memberRanking", members);
  if (own) joinGroup(aid, former);
}

// Returns 1 if the alliance rises to a higher league, and -1 if it falls. An alliance that has
// scored nothing doesn't rise, however few others have scored.
int leagueChange(int rank, int count) {
  if (rank > 0 && rank <= kChangeLeague) return alliance()["score"].num() > 0 ? 1 : 0;
  return rank > count - kChangeLeague ? -1 : 0;
}

// Gives the player the reward for the alliance's place, if they have scored for the alliance and it
// has reached the stage `kRankRewardStage`.
void rewardRank(int rank) {
  const int league = alliance()["matchlev"].integer();
  const int stage = mobilizationltCtrl::getActivitStage(alliance()["score"].num(), league);
  if (!mobilization().hasShare() || stage < mobilizationltCtrl::kRankRewardStage) return;
  for (const Value& band : mobilizationltCtrl::getNewRankReward(league).values())
    if (rank >= band["rank"][1].num() && rank <= band["rank"][2].num())
      givePrizes(Table{{"key", "showdown_tips_041"}, {"num", rank}}, prizesOf(band["reward"]),
                 "mail_text_417");
}

// Gives the rewards of finished quests, because the player can't collect them any more.
void rewardQuests() {
  std::vector<Prize> prizes;
  for (const Table::Entry& e : mobilization().getPsnMissionDta())
    for (const Prize& prize : prizesOf(tasks::takeReward(e.value["dynamicId"])))
      prizes.push_back(prize);
  givePrizes("common_text_3636", prizes, "activity_name_9002007");
}

// Returns the reward that the player has chosen for the stage; nothing if there is none.
Value chosenReward(int stage, const Table& choices) {
  for (const Value& option : personal()["awardListInfo"][stage].table().values())
    if (option["index"].num() == choices.byId(stage).num()) return option;
  return {};
}

// A player who hasn't claimed the rewards in time receives the reward chosen for each stage, or
// else the first one offered there.
void rewardStages() {
  const int reached = mobilization().getStageAwardCount();
  std::vector<Prize> prizes;
  for (int stage = 1; stage <= reached; ++stage) {
    Value reward = chosenReward(stage, personal()["choices"].table());
    if (reward.isNothing()) reward = personal()["awardListInfo"][stage][1];
    for (const Prize& prize : prizesOf(reward["reward"])) prizes.push_back(prize);
  }
  givePrizes(Table{{"key", "common_text_3599"}, {"rank", reached}}, prizes, "mail_text_417");
}

// Whether the player has taken the task, and hasn't handed it in, given it up or run out of time.
bool isRunning(const MobilizationTask& own) {
  return own.taskstatus() == TASK_STATUS_DOING || own.taskstatus() == TASK_STATUS_COMPLETE;
}

void submit(MobilizationTask own) {
  own.taskstatus(TASK_STATUS_TASK_NIL);
  logOwn(gMobilizationOperateType::OPERATE_COMMIT, own.tasktypeid());
  push("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
  push("MESSAGE_ALLIANCE_TASK_ADD_SCORE_ANIM", {{"score", own.point()}});
  score(own.point());
}

// Ends the player's task. If it is finished, it counts even though the player hasn't handed it in.
void endTask(MobilizationTask own) {
  if (own.curnum() >= own.conditionnum() && mobilization().isTakingPart()) return submit(own);
  own.taskstatus(TASK_STATUS_TIME_OUT);
}

void settle() {
  if (isRunning(current())) endTask(current());
  rewardQuests();
  const std::vector<Value> group = mobilization().groupRanking();
  const auto own = std::ranges::find_if(
      group, [](const Value& entry) { return entry["aid"] == state()["originAid"]; });
  const int rank = own == group.end() ? 0 : int(own - group.begin()) + 1;
  const auto league = [](int number) {
    return std::clamp(number, gMobilizationMatchDef::MATCH_LEV_1,
                      gMobilizationMatchDef::MATCH_LEV_4);
  };
  const int change = leagueChange(rank, int(group.size()));
  rewardRank(rank);
  alliance().set("grouprank", rank);
  alliance().set("newmatchlev", league(league(alliance()["matchlev"].integer()) + change));
}

// Enters the phase's times into the event list, where the quests have an entry of their own.
void schedule(int status, double begun) {
  constexpr int round = gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY,
                quests = gACtivityCenterUIEnum::MOBILIZATION_QUESTS;
  using activityTimeRead::getDuration;
  const bool isClosed = status == ACTIVITY_CLOSE;
  const double left = isClosed                       ? getDuration(round, gActivityState::CLOSE)
                      : status == ACTIVITY_CALCULATE ? settling()
                      : status == ACTIVITY_OPEN      ? kOpen + settling()
                                                     : preparing() + kOpen + settling();
  scheduleContest(round, isClosed ? gActivityState::CLOSE : gActivityState::OPEN, begun + left);
  const int ofQuests = status == ACTIVITY_PREPAREING ? gActivityState::PREPARE
                       : status == ACTIVITY_OPEN     ? gActivityState::OPEN
                                                     : gActivityState::CLOSE;
  // The quests close before the round does: when the calculation of the final scores begins.
  const double since = isClosed ? begun - settling() : begun;
  scheduleContest(quests, ofQuests, since + getDuration(quests, ofQuests));
  push("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH",
       {{"activityID", Table::list({round, quests})}});
}

void setPhase(int status, double begun) {
  Table activity{{"status", status}};
  auto endAfter = [&](const char* name, double seconds) {
    activity.set(name, Table{{"finishTime", begun + seconds}});
  };
  if (status == ACTIVITY_PREPAREING) {
    beginRound();
    endAfter("preparetime", preparing());
    endAfter("calculatetime", preparing() + kOpen);
  } else if (status == ACTIVITY_OPEN) {
    if (mobilization().getActivityStatus().status() == ACTIVITY_PREPAREING) enter();
    state().set("scoredHour", std::floor(begun / kHour));
    endAfter("calculatetime", kOpen);
  } else if (status == ACTIVITY_CALCULATE) {
    settle();
    endAfter("closetime", settling());
  } else {
    rewardStages();
  }
  state().set("activity", activity);
  schedule(status, begun);
  push("MESSAGE_ALLIANCE_TASK_UPDATE_STATE");
  tellRewards();
  if (status == ACTIVITY_CALCULATE) push("MESSAGE_ALLIANCE_TASK_ENTER_CALCULATE");
  if (status == ACTIVITY_CLOSE) push("MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE");
}

const Rule setState(playerMobilizationCtrl::setState, [](int status) -> Answer {
  if (status < ACTIVITY_PREPAREING || status > ACTIVITY_CLOSE)
    return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  setPhase(status, serviceFunctions::systemTime());
  return {};
});

const Rule setPlayerStatus(playerMobilizationCtrl::setPlayerStatus, [](int status) {
  state().set("playerStatus", status);
  push("MESSAGE_ALLIANCE_TASK_UPDATE_STATE");
  return Answer();
});

// ---- tasks

std::optional<MobilizationTask> find(int index) {
  for (const MobilizationTask& task : List<MobilizationTask>(alliance()["MissionData"]))
    if (task.index() == index) return task;
  return {};
}

const Rule accept(playerMobilizationCtrl::reqMissionAccept, [](int index) -> Answer {
  const auto wanted = find(index);
  Table own = personal();
  const double left =
      own["missiontimes"].num() + own["buymissiontimes"].num() - own["totalmissiontimes"].num();
  if (!wanted || wanted->deltime() > 0 || left < 1 || !mobilization().isTakingPart())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (mobilization().hasTask()) return refusal("common_text_3589");
  MobilizationTask task = wanted->table.deepCopy();
  task.taskstatus(TASK_STATUS_DOING);
  task.curnum(0);
  // Nothing can be handed in once the scores are settled.
  const auto settlement = mobilization().getActivityStatus().calculatetime();
  const double most = settlement ? settlement->getRemainTime() : task.lasttime();
  task.table.set("endtime", countdown(std::min(task.lasttime(), most)));
  own.set("curmission", task);
  own.set("totalmissiontimes", own["totalmissiontimes"].num() + 1);
  renew(*wanted);
  logOwn(gMobilizationOperateType::OPERATE_ACCEPT, task.tasktypeid());
  push("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
  return {"MESSAGE_ALLIANCE_TASK_ACCEPT_BACK", {}, index};
});

const Rule abortTask(playerMobilizationCtrl::reqMissionAbort, [](int tasktypeid) -> Answer {
  if (current().tasktypeid() != tasktypeid || !mobilization().hasTask() ||
      !mobilization().isTakingPart())
    return refusal(kHasChanged);
  current().taskstatus(TASK_STATUS_TASK_NIL);
  logOwn(gMobilizationOperateType::OPERATE_ABORT, tasktypeid);
  push("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
  return {"MESSAGE_ALLIANCE_TASK_ABORT_BACK", {}, tasktypeid};
});

const Rule handIn(playerMobilizationCtrl::reqMissionComplete, [](int tasktypeid) -> Answer {
  MobilizationTask own = current();
  if (own.tasktypeid() != tasktypeid || !mobilization().hasTask() ||
      own.taskstatus() == TASK_STATUS_TIME_OUT || own.curnum() < own.conditionnum() ||
      !mobilization().isTakingPart())
    return refusal(kHasChanged);
  submit(own);
  return {"MESSAGE_ALLIANCE_TASK_COMMIT_BACK", {}, tasktypeid};
});

const Rule deleteTask(playerMobilizationCtrl::reqMissionDelete, [](int index, int kind) -> Answer {
  const permissionCtrl& rights = module<permissionCtrl>();
  if (!rights.hasPlayerPermission(gAPermission::ALLIANCE_MOLIBITION_QUEST))
    return refusal(rights.refusal());
  auto unwanted = find(index);
  // The task may have been replaced in the meantime.
  if (!unwanted || unwanted->tasktypeid() != kind || unwanted->deltime() > 0 ||
      !mobilization().isTakingPart())
    return refusal(kHasChanged);
  unwanted->deltime(serviceFunctions::systemTime());
  unwanted->table.set("generatetime", countdown(kRegeneration));
  logOwn(gMobilizationOperateType::OPERATE_DELETE, unwanted->tasktypeid());
  push("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
  return {"MESSAGE_ALLIANCE_TASK_DELETE_BACK"};
});

// A player can buy one task in each round.
const Rule buyTask(playerMobilizationCtrl::reqAddTimes, []() -> Answer {
  auto refuse = [](std::string_view error) {
    return Answer("MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK", {{"err", error}});
  };
  if (personal()["buymissiontimes"].num() > 0 || !mobilization().isTakingPart())
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  if (!playerGoods::pay(gIDDef::GOLD, mobilization().getBuyCost()))
    return refuse(gErrDef::Err_GOLD_NOT_REACH);
  personal().set("buymissiontimes", 1);
  logOwn(gMobilizationOperateType::OPERATE_BUYTIMES, 0);
  return {"MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK"};
});

const Rule refreshQuests(playerMobilizationCtrl::reqRefreshQuest, []() -> Answer {
  if (!mobilization().hasQuests()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const int refresh = Value(alliance()["refresh"].num() + 1).integer();
  const double price =
      mobilizationltCtrl::getRefreshPrice(alliance()["matchlev"].integer(), refresh);
  if (!playerGoods::pay(gIDDef::GOLD, price)) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  alliance().set("refresh", refresh);
  const Table rewards = renewQuests(refresh);
  push("MESSAGE_ALLIANCE_TASK_UPDATE_UPDATAEVENT", {{"isComplete", false}});
  return {"MESSAGE_ALLIANCE_TASK_FRESH", {{"rewards", rewards}}};
});

// Counts the deed towards the player's own task and the quests that ask for it. The task's status
// may not have been updated since the task ended, so its end is checked, too.
const FeatureEntry<DeedListener> deeds({[](PlayerDeed deed, double amount) {
  const MobilizationStatus activity = mobilization().getActivityStatus();
  if (activity.status() != ACTIVITY_OPEN || isOver(activity.calculatetime())) return;
  MobilizationTask own = current();
  if (own.taskstatus() == TASK_STATUS_DOING && !isOver(own.endtime()) &&
      mobilization().isTakingPart() && taskKinds.value(own.tasktypeid(), "deed").num() == int(deed))
    own.curnum(std::min(own.conditionnum(), own.curnum() + amount));
  if (!mobilization().hasQuests()) return;
  for (const Table::Entry& e : mobilization().getPsnMissionDta())
    if (questKinds.value(e.value["id"], "deed").num() == int(deed))
      tasks::advance(e.value["dynamicId"], amount);
}});

std::string_view whyNoPart() {
  using namespace gMobilizationAliStatus;
  switch (mobilization().getUserMobiAliStatus()) {
    case STATUS_NOT_CASTLE_NOTENOUGH:
      return "common_text_3587";
    case STATUS_NOT_ORIGIN_ALLIANCE:
    case STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI:
      return "common_text_3586";
    case STATUS_NOT_JOIN_WHEN_START:
      return "common_text_3557";
    default:
      return gErrDef::Err_CONDITION_NOT_REACH;
  }
}

std::string_view useOrder(ItemId itemId, double count, const Value&) {
  constexpr int kOrder = 811037;
  constexpr double kPoints = 50;
  if (itemId.num() != kOrder) return "item_no_use_here";
  if (mobilization().getActivityStatus().status() != gMobilizationActivityStatus::ACTIVITY_OPEN)
    return "alliance_task_tips_01";
  if (!mobilization().isTakingPart()) return whyNoPart();
  score(kPoints * count);
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> order({gItemEffectDef::SCRIPT, &useOrder});

// ---- rewards, rankings and log

const Rule choose(playerMobilizationCtrl::noteChoices, [](const Table& choices) {
  personal().set("choices", choices);
  return Answer();
});

const Rule claim(playerMobilizationCtrl::reqGetStageAward, [](const Table& choices) -> Answer {
  const int stages = mobilization().getStageAwardCount();
  // The rewards of all stages are claimed together, so the reward of a stage without a choice would
  // be lost.
  Table taken;
  for (int stage = 1; stage <= stages; ++stage)
    if (const Value option = chosenReward(stage, choices); option.isTable()) taken.push(option);
  if (stages == 0 || taken.size() != stages)
    return {"MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK", {{"err", gErrDef::Err_CONDITION_NOT_REACH}}};
  for (const Value& option : taken.values()) playerGoods::gainList(option["reward"].table());
  personal().set("awardInfo", taken);
  tellRewards();
  return {"MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK"};
});

const Rule rankGroup(playerMobilizationCtrl::getRanks, [](int startIndex) {
  const bool hasMore = startIndex <= int(mobilization().groupRanking().size());
  return Answer("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK", {{"hasMore", hasMore}});
});

// If the player has changed alliances during the round, returns the scores of the new one's
// members. Stronger members have scored more. The player's own points count for the former
// alliance.
Table scoresOfNewAlliance() {
  const realmWorld& world = module<realmWorld>();
  const auto joined = world.alliance(world.own().minfo().aid());
  if (!joined || double(joined->property().aid()) == state()["originAid"].num()) return {};
  std::vector<Member> members = world.members(*joined);
  std::erase_if(members, [&](const Member& member) {
    return member.minfo().uid() == world.own().minfo().uid();
  });
  double power = 0;
  for (const Member& member : members) power += member.uinfo().totalFc();
  const double score = mobilization().getGroupRankInfo()["score"].num();
  Table scores;
  for (const Member& member : members)
    scores.push(
        Table{{"uid", member.minfo().uid()},
              {"score", std::floor(score * member.uinfo().totalFc() / std::max(power, 1.0))}});
  return scores;
}

const Rule rankMembers(playerMobilizationCtrl::reqRankInfo, [] {
  state().set("newAllianceRanking", scoresOfNewAlliance());
  return Answer("MESSAGE_ALLIANCE_TASK_USER_INFO_BACK");
});

const Rule readLog(playerMobilizationCtrl::getLog, [](int rowsHeld) -> Answer {
  if (rowsHeld >= state()["log"].table().size()) return {"MESSAGE_ALLIANCE_NOMORE_TASK_LOG"};
  return {"MESSAGE_ALLIANCE_UPDATE_TASK_LOG"};
});

// ---- changes over time

// The alliances of the group score every hour. Some score more than others, but not the same ones
// every day. In the player's alliance, each member hands in about one task a day.
void scoreOthers(double time) {
  constexpr int kLeast = 50, kSpread = 170;
  constexpr double kMost = 7 * 24;  // hours; no phase is longer
  const double hour = std::floor(time / kHour), before = state()["scoredHour"].num();
  if (hour <= before) return;
  state().set("scoredHour", hour);
  const int hours = before > 0 ? int(std::min(hour - before, kMost)) : 0, day = int(hour / 24);
  const auto paceOf = [day](int aid) { return kLeast + aid % kSpread * day % kSpread; };
  for (const Value& entry : state()["groupRanking"].table().values())
    if (entry["aid"] != state()["originAid"])
      entry.table().set("score", entry["score"].num() + hours * paceOf(entry["aid"].integer()));
  const std::vector<Value> members = state()["memberRanking"].table().values();
  const Table kinds = mobilizationltCtrl::getTaskIds();
  const auto handedInBy = [&](double end) { return std::floor(end * double(members.size()) / 24); };
  const double tasks = handedInBy(hour) - handedInBy(hour - hours);
  for (int i = 0; i < tasks; ++i) {
    const Table member = members[Random::whole(0, members.size() - 1)].table();
    const auto lord = module<realmWorld>().lord(member["uid"]);
    if (!lord || lord->minfo().uid() == module<realmWorld>().own().minfo().uid() ||
        double(lord->minfo().aid()) != state()["originAid"].num())
      continue;
    const int kind = kinds[Random::whole(1, kinds.size())].integer();
    const double point = mobilizationltCtrl::getTaskInfo(kind)["point"].num();
    Table(member).set("score", member["score"].num() + point);
    alliance().set("score", alliance()["score"].num() + point);
    log(gMobilizationOperateType::OPERATE_COMMIT, kind, lord->uinfo().nickName());
  }
  push("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE");
}

// Ends the player's task when its time is over, and replaces deleted tasks after a while.
void followTasks() {
  bool hasChanged = false;
  MobilizationTask own = current();
  if (isRunning(own) && isOver(own.endtime())) {
    endTask(own);
    hasChanged = true;
  } else if (own.taskstatus() == TASK_STATUS_DOING && own.curnum() >= own.conditionnum()) {
    own.taskstatus(TASK_STATUS_COMPLETE);
    hasChanged = true;
  }
  for (const MobilizationTask& task : List<MobilizationTask>(alliance()["MissionData"])) {
    if (task.deltime() <= 0 || !isOver(task.generatetime())) continue;
    renew(task);
    hasChanged = true;
  }
  if (hasChanged) push("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
}

// Returns when the current phase ends. A new round begins according to the schedule.
std::optional<double> phaseEnd() {
  const MobilizationStatus activity = mobilization().getActivityStatus();
  if (activity.status() == ACTIVITY_CLOSE) {
    constexpr int id = gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY;
    const activityShowCtrl& schedule = module<activityShowCtrl>();
    if (!schedule.isActivityOpen(id)) return {};
    return schedule.getTimeInfoByID(id)->finishTime() -
           activityTimeRead::getDuration(id, gActivityState::OPEN);
  }
  for (const auto& end : {activity.preparetime(), activity.calculatetime(), activity.closetime()})
    if (end) return end->finishTime();
  return {};
}

// Begins the next phase when one has ended. After a long absence there may be several, each with
// its usual length.
void passTo(double time) {
  for (PassedEnds passed(time);;) {
    const int status = mobilization().getActivityStatus().status();
    const double end = phaseEnd().value_or(time + 1);
    if (status == ACTIVITY_OPEN) scoreOthers(std::min(time, end));
    if (!passed.take(end)) return;
    const ItIsStill then(passed.time());
    const bool hasNext = status >= ACTIVITY_PREPAREING && status < ACTIVITY_CLOSE;
    setPhase(hasNext ? status + 1 : ACTIVITY_PREPAREING, passed.time());
  }
}

// What armies have done counts in the phase in which they did it.
const FeatureEntry<MarchSeason> season({&passTo});

const FeatureEntry<Clockwork> works({[](double, double now) {
  marches::advance(now);
  passTo(now);
  if (mobilization().getActivityStatus().status() != ACTIVITY_CLOSE) followTasks();
}});

}  // namespace
