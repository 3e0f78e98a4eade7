#include "app/state/contests/playerMobilizationCtrl.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/system/digest.h"

PLAYER_MODULE(playerMobilizationCtrl);

namespace {

using namespace gMobilizationTaskStatus;

const FeatureEntry<ActivityRewards> ofStages(
    {gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY,
     [] { return module<playerMobilizationCtrl>().getStageAwardCount(); }});
const FeatureEntry<ActivityRewards> ofQuests(
    {gACtivityCenterUIEnum::MOBILIZATION_QUESTS,
     [] { return module<playerMobilizationCtrl>().getReceiveStatusAndNum().count; }});

const ConfigTable taskKinds("mobilizationTask"), questKinds("task");  // by their "deed"
const FeatureEntry<DeedListener> deeds({[](PlayerDeed deed, double amount) {
  module<playerMobilizationCtrl>().count(deed, amount);
}});

// The realm's own rules.
constexpr int kLogPage = 10, kRankPage = 10;
constexpr double kDay = 86400;
constexpr double kPreparing = kDay, kOpen = 4 * kDay, kSettling = kDay;
constexpr double kRegeneration = 1800;  // seconds until a deleted task is replaced
constexpr int kChangeLeague = 3;        // so many alliances of a group rise, and as many fall
constexpr int kQuestKinds[] = {501, 502, 503, 504, 505, 506, 507};

Table countdown(double seconds) {
  return {{"finishTime", serviceFunctions::systemTime() + seconds}};
}

bool isOver(const std::optional<Countdown>& time) { return time && time->getRemainTime() <= 0; }

}  // namespace

playerMobilizationCtrl::playerMobilizationCtrl() : state_(realm("mobilization")) {
  const Table log = state_["log"].table();
  for (int i = 1; i <= std::min(log.size(), kLogPage); ++i) shownLog_.push(log[i]);
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
  VornDAddMessages(
      this,
      {"MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK"},
      [this](const Table&) { tellRewards(); });
}

playerMobilizationCtrl::~playerMobilizationCtrl() { Scheduler::main().cancel(timer_); }

// ---- phases

void playerMobilizationCtrl::setState(int status) {
  using namespace gMobilizationActivityStatus;
  if (status < ACTIVITY_PREPAREING || status > ACTIVITY_CLOSE) return;
  Table activity{{"status", status}};
  if (status == ACTIVITY_PREPAREING) {
    beginRound();
    activity.set("preparetime", countdown(kPreparing));
    activity.set("calculatetime", countdown(kPreparing + kOpen));
  } else if (status == ACTIVITY_OPEN) {
    if (getActivityStatus().status() == ACTIVITY_PREPAREING) enter();
    activity.set("calculatetime", countdown(kOpen));
  } else if (status == ACTIVITY_CALCULATE) {
    settle();
    activity.set("closetime", countdown(kSettling));
  }
  state_.set("activity", activity);
  const bool isClosed = status == ACTIVITY_CLOSE;
  const int id = gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY;
  activityShowCtrl& schedule = module<activityShowCtrl>();
  if (schedule.isActivityOpen(id) == isClosed)
    schedule.setState(id, isClosed ? gActivityState::CLOSE : gActivityState::OPEN);
  announce("MESSAGE_ALLIANCE_TASK_UPDATE_STATE");
  tellRewards();
  if (status == ACTIVITY_CALCULATE) announce("MESSAGE_ALLIANCE_TASK_ENTER_CALCULATE");
  if (isClosed) announce("MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE");
}

void playerMobilizationCtrl::setPlayerStatus(int status) {
  state_.set("playerStatus", status);
  announce("MESSAGE_ALLIANCE_TASK_UPDATE_STATE");
}

// The league that the last round led to; nothing is left of that round's scores and tasks.
void playerMobilizationCtrl::beginRound() {
  Table alliance = state_["alliance"].table(), personal = getPersonalMissionData();
  for (Table record : {alliance, personal}) record.set("matchlev", alliance["newmatchlev"]);
  for (const char* count : {"score", "psnScore", "refresh"}) alliance.set(count, 0);
  for (const char* count : {"buymissiontimes", "totalmissiontimes"}) personal.set(count, 0);
  current().taskstatus(TASK_STATUS_TASK_NIL);
  personal.set("awardInfo", Table());
  state_.set("choices", Table());
  for (const Value& other : state_["groupRanking"].table().values()) other.table().set("score", 0);
  for (const Value& member : state_["memberRanking"].table().values())
    member.table().set("score", 0);
}

// The player takes part with the alliance that he is in when the tasks begin.
void playerMobilizationCtrl::enter() {
  const realmWorld& world = module<realmWorld>();
  const Value former = state_["originAid"];
  const auto alliance = world.alliance(world.own().minfo().aid());
  const double aid = alliance ? double(alliance->property().aid()) : 0;
  if (former == aid) return;
  state_.set("originAid", aid);
  Table name, members;
  if (alliance) {
    name = {{"abbr", alliance->property().abbr()}, {"name", alliance->property().name()}};
    for (const Value& uid : alliance->memberlist().values())
      members.push(Table{{"uid", uid}, {"score", 0}});
  }
  state_["alliance"].table().set("allianceInfo", name);
  getPersonalMissionData().set("allianceinfo", name);
  state_.set("memberRanking", members);
  // It has its place in a group already, or takes the former one's.
  const std::vector<Value> group = state_["groupRanking"].table().values();
  if (!alliance || std::ranges::any_of(group, [&](const Value& v) { return v["aid"] == aid; }))
    return;
  for (const Value& entry : group)
    if (entry["aid"] == former) entry.table().set("aid", aid);
}

void playerMobilizationCtrl::settle() {
  Table alliance = state_["alliance"].table();
  const std::vector<Value> group = groupRanking();
  const int league = alliance["matchlev"].integer(), count = int(group.size());
  int rank = 0;
  for (int i = 1; i <= count; ++i)
    if (group[i - 1]["aid"] == state_["originAid"]) rank = i;
  const int change = rank == 0                      ? 0
                     : rank <= kChangeLeague        ? 1
                     : rank > count - kChangeLeague ? -1
                                                    : 0;
  alliance.set("grouprank", rank);
  alliance.set("newmatchlev", std::clamp(league + change, gMobilizationMatchDef::MATCH_LEV_1,
                                         gMobilizationMatchDef::MATCH_LEV_4));
}

// A phase ends by itself. A task that took too long is lost; a deleted one makes room for another.
void playerMobilizationCtrl::follow() {
  const MobilizationStatus activity = getActivityStatus();
  if (isOver(activity.preparetime())) return setState(gMobilizationActivityStatus::ACTIVITY_OPEN);
  if (isOver(activity.calculatetime()))
    return setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  if (isOver(activity.closetime())) return setState(gMobilizationActivityStatus::ACTIVITY_CLOSE);
  if (activity.status() == gMobilizationActivityStatus::ACTIVITY_CLOSE) {
    const int id = gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY;
    if (module<activityShowCtrl>().isActivityOpen(id))
      setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
    return;
  }

  bool hasChanged = false;
  MobilizationTask own = current();
  // A task that is done has to be handed in before its time is up, too.
  if (own.taskstatus() == TASK_STATUS_DOING && own.curnum() >= own.conditionnum()) {
    own.taskstatus(TASK_STATUS_COMPLETE);
    hasChanged = true;
  } else if ((own.taskstatus() == TASK_STATUS_DOING || own.taskstatus() == TASK_STATUS_COMPLETE) &&
             isOver(own.endtime())) {
    own.taskstatus(TASK_STATUS_TIME_OUT);
    hasChanged = true;
  }
  const Table missions = state_["alliance"]["MissionData"].table();
  for (int i = 1; i <= missions.size(); ++i) {
    MobilizationTask task = missions[i];
    if (task.deltime() <= 0 || !isOver(task.generatetime())) continue;
    replace(task);
    hasChanged = true;
  }
  if (hasChanged) announce("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
}

// ---- what the screens read

std::optional<Table> playerMobilizationCtrl::getAllianceMobiInfo() const {
  Value info = state_["alliance"];
  return info.isTable() ? std::optional(info.table()) : std::nullopt;
}

int playerMobilizationCtrl::getUserMobiAliStatus() const {
  using namespace gMobilizationAliStatus;
  if (getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_CLOSE)
    return END_ACTIVITY_SETTLEMENT;
  if (const Value decided = state_["playerStatus"]; !decided.isNothing()) return decided.integer();
  if (playerCity().getCastleLv() < MOBILIZATION_CASTLE_NEED) return STATUS_NOT_CASTLE_NOTENOUGH;
  const double aid = double(module<realmWorld>().own().minfo().aid()),
               origin = state_["originAid"].num();
  if (!origin) return STATUS_NOT_JOIN_WHEN_START;
  if (aid == origin) return STATUS_NORMAL;
  return aid ? STATUS_NOT_ORIGIN_ALLIANCE : STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI;
}

// An alliance counts unless it had too few members at the start.
int playerMobilizationCtrl::getCurAliStatus() const {
  using namespace gMobilizationAliStatus;
  const int status = getUserMobiAliStatus();
  const bool isActive = module<realmWorld>().own().minfo().aid() &&
                        status != STATUS_ALLIANCE_UNORGANIZED &&
                        status != STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI;
  return isActive ? gMobiCurAliStatus::CUR_ALI_ACTIVE : gMobiCurAliStatus::CUR_ALI_INVALID;
}

double playerMobilizationCtrl::getBuyCost() const { return MOBILIZATION_BUY_COST; }

// {aid, score} of the league's group, the best first.
std::vector<Value> playerMobilizationCtrl::groupRanking() const {
  std::vector<Value> group = state_["groupRanking"].table().values();
  for (const Value& entry : group)
    if (entry["aid"] == state_["originAid"])
      entry.table().set("score", state_["alliance"]["score"]);
  std::ranges::stable_sort(
      group, [](const Value& a, const Value& b) { return a["score"].num() > b["score"].num(); });
  return group;
}

Table playerMobilizationCtrl::getGroupRankInfo() const {
  Table rows;
  int rank = 0, own = 0;
  for (const Value& entry : groupRanking()) {
    auto alliance = module<realmWorld>().alliance(entry["aid"]);
    if (!alliance) continue;
    ++rank;
    AllianceProperty property = alliance->property();
    if (property.aid() == state_["originAid"].num()) own = rank;
    if (rank > shownRanks_) continue;
    rows.push(Table{{"rank", rank},
                    {"score", entry["score"]},
                    {"aid", property.aid()},
                    {"aInfo", Table{{"kid", property.sourceKid()},
                                    {"allianceFlag", property.flag()},
                                    {"allianceColour", property.allianceColour()},
                                    {"allianceAbbr", property.abbr()},
                                    {"allianceName", property.name()}}}});
  }
  return {{"rankdata", rows}, {"currank", own}, {"score", state_["alliance"]["score"]}};
}

Table playerMobilizationCtrl::getAllianceRankInfo() const {
  Table rows;
  int own = 0;
  const double ownUid = double(module<realmWorld>().own().minfo().uid());
  std::vector<Value> members = state_["memberRanking"].table().values();
  for (const Value& entry : members)
    if (entry["uid"].num() == ownUid) entry.table().set("score", state_["alliance"]["psnScore"]);
  std::ranges::stable_sort(
      members, [](const Value& a, const Value& b) { return a["score"].num() > b["score"].num(); });
  for (const Value& entry : members) {
    auto lord = module<realmWorld>().lord(entry["uid"]);
    if (!lord) continue;
    rows.push(Table{{"rank", rows.size() + 1},
                    {"score", entry["score"]},
                    {"uid", entry["uid"]},
                    {"uInfo", Table{{"nickName", lord->uinfo().nickName()}}}});
    if (entry["uid"].num() == ownUid) own = rows.size();
  }
  return {{"rankdata", rows}, {"currank", own}, {"score", state_["alliance"]["psnScore"]}};
}

playerMobilizationCtrl::Receivable playerMobilizationCtrl::getReceiveStatusAndNum() const {
  if (!hasQuests()) return {};
  int count = 0;
  for (const Table::Entry& e : getPsnMissionDta())
    count += askModule("taskCtrl", "getTaskCellByDynamicId", {e.value["dynamicId"]})["status"] ==
             gTaskStatus::COMPLETE;
  return {count > 0, count};
}

int playerMobilizationCtrl::getStageAwardCount() const {
  bool isOver = getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_CALCULATE;
  auto info = getAllianceMobiInfo();
  if (!isOver || !info || getUserMobiAliStatus() != gMobilizationAliStatus::STATUS_NORMAL ||
      !getPersonalMissionData()["awardInfo"].table().isEmpty())
    return 0;
  return mobilizationltCtrl::getActivitStage((*info)["score"].num(), (*info)["matchlev"].integer());
}

void playerMobilizationCtrl::tellRewards() {
  announce("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
           {{"eventID", gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY}});
}

// ---- tasks

bool playerMobilizationCtrl::hasTask() const {
  const int status = current().taskstatus();
  return status == TASK_STATUS_DOING || status == TASK_STATUS_COMPLETE ||
         status == TASK_STATUS_TIME_OUT;
}

bool playerMobilizationCtrl::hasQuests() const {
  using namespace gMobilizationAliStatus;
  const int player = getUserMobiAliStatus();
  return getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_OPEN &&
         (player == STATUS_NORMAL || player == STATUS_NOT_CASTLE_NOTENOUGH);
}

bool playerMobilizationCtrl::isTakingPart() const {
  return getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_OPEN &&
         getUserMobiAliStatus() == gMobilizationAliStatus::STATUS_NORMAL;
}

std::optional<MobilizationTask> playerMobilizationCtrl::task(int index) const {
  for (const Value& value : state_["alliance"]["MissionData"].table().values())
    if (MobilizationTask(value).index() == index) return MobilizationTask(value);
  return {};
}

void playerMobilizationCtrl::replace(MobilizationTask task) {
  Table kinds = mobilizationltCtrl::getTaskIds();
  int kind = kinds[Random::whole(1, kinds.size())].integer();
  Table info = mobilizationltCtrl::getTaskInfo(kind);
  task.tasktypeid(kind);
  task.point(info["point"].num());
  task.conditionnum(info["num"].num());
  task.lasttime(info["lasttime"].num());
  task.deltime(0);
  task.table.set("generatetime", {});
}

void playerMobilizationCtrl::log(int operateType, int tasktypeid) {
  Table entry{{"operateType", operateType},
              {"tasktypeid", tasktypeid},
              {"name", module<realmWorld>().own().uinfo().nickName()}};
  state_["log"].table().insert(1, entry);
  shownLog_.insert(1, entry);
  announce("MESSAGE_ALLIANCE_NEW_TASK_LOG");
}

void playerMobilizationCtrl::count(PlayerDeed deed, double amount) {
  if (getActivityStatus().status() != gMobilizationActivityStatus::ACTIVITY_OPEN) return;
  MobilizationTask own = current();
  if (own.taskstatus() == TASK_STATUS_DOING && isTakingPart() &&
      taskKinds.value(own.tasktypeid(), "deed").num() == int(deed))
    own.curnum(std::min(own.conditionnum(), own.curnum() + amount));
  for (const Table::Entry& e : getPsnMissionDta())
    if (questKinds.value(e.value["id"], "deed").num() == int(deed))
      askModule("taskCtrl", "advance", {e.value["dynamicId"], amount});
}

Request playerMobilizationCtrl::reqMissionAccept(int index) {
  return putOff("playerMobilizationCtrl.reqMissionAccept", std::tie(index), [this](int index) {
    auto wanted = task(index);
    Table personal = getPersonalMissionData();
    double left = personal["missiontimes"].num() + personal["buymissiontimes"].num() -
                  personal["totalmissiontimes"].num();
    if (!wanted || wanted->deltime() > 0 || left < 1 || hasTask() || !isTakingPart())
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    MobilizationTask own = wanted->table.deepCopy();
    own.taskstatus(TASK_STATUS_DOING);
    own.curnum(0);
    own.table.set("endtime", countdown(own.lasttime()));
    personal.set("curmission", own);
    personal.set("totalmissiontimes", personal["totalmissiontimes"].num() + 1);
    replace(*wanted);
    log(gMobilizationOperateType::OPERATE_ACCEPT, own.tasktypeid());
    answer("MESSAGE_ALLIANCE_TASK_ACCEPT_BACK", {}, index);
    announce("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
  });
}

Request playerMobilizationCtrl::reqMissionAbort(int tasktypeid) {
  return putOff("playerMobilizationCtrl.reqMissionAbort", std::tie(tasktypeid),
                [this](int tasktypeid) {
                  MobilizationTask own = current();
                  if (own.tasktypeid() != tasktypeid || !hasTask() || !isTakingPart())
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  own.taskstatus(TASK_STATUS_TASK_NIL);
                  log(gMobilizationOperateType::OPERATE_ABORT, tasktypeid);
                  answer("MESSAGE_ALLIANCE_TASK_ABORT_BACK", {}, tasktypeid);
                  announce("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
                });
}

Request playerMobilizationCtrl::reqMissionComplete(int tasktypeid) {
  return putOff("playerMobilizationCtrl.reqMissionComplete", std::tie(tasktypeid),
                [this](int tasktypeid) {
                  MobilizationTask own = current();
                  if (own.tasktypeid() != tasktypeid || !hasTask() ||
                      own.taskstatus() == TASK_STATUS_TIME_OUT ||
                      own.curnum() < own.conditionnum() || !isTakingPart())
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  own.taskstatus(TASK_STATUS_TASK_NIL);
                  Table alliance = state_["alliance"].table();
                  for (const char* score : {"score", "psnScore"})
                    alliance.set(score, alliance[score].num() + own.point());
                  log(gMobilizationOperateType::OPERATE_COMMIT, tasktypeid);
                  answer("MESSAGE_ALLIANCE_TASK_COMMIT_BACK", {}, tasktypeid);
                  announce("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
                  announce("MESSAGE_ALLIANCE_TASK_ADD_SCORE_ANIM", {{"score", own.point()}});
                  announce("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE");
                });
}

Request playerMobilizationCtrl::reqMissionDelete(int index) {
  return putOff("playerMobilizationCtrl.reqMissionDelete", std::tie(index), [this](int index) {
    auto unwanted = task(index);
    if (!unwanted || unwanted->deltime() > 0 || !isTakingPart() ||
        !module<permissionCtrl>().hasPlayerPermission(gAPermission::ALLIANCE_MOLIBITION_QUEST))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    unwanted->deltime(serviceFunctions::systemTime());
    unwanted->table.set("generatetime", countdown(kRegeneration));
    log(gMobilizationOperateType::OPERATE_DELETE, unwanted->tasktypeid());
    answer("MESSAGE_ALLIANCE_TASK_DELETE_BACK");
    announce("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
  });
}

// A player buys one in a round.
Request playerMobilizationCtrl::reqAddTimes() {
  return putOff("playerMobilizationCtrl.reqAddTimes", [this] {
    Table personal = getPersonalMissionData();
    std::string_view error = gErrDef::Err_None;
    if (personal["buymissiontimes"].num() > 0 || !isTakingPart())
      error = gErrDef::Err_CONDITION_NOT_REACH;
    else if (!playerGoods::pay(gIDDef::GOLD, getBuyCost()))
      error = gErrDef::Err_GOLD_NOT_REACH;
    if (error != gErrDef::Err_None)
      return answer("MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK", {{"err", error}});
    personal.set("buymissiontimes", 1);
    log(gMobilizationOperateType::OPERATE_BUYTIMES, 0);
    answer("MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK");
  });
}

// Quests that are done give their rewards first.
Request playerMobilizationCtrl::reqRefreshQuest() {
  return putOff("playerMobilizationCtrl.reqRefreshQuest", [this] {
    if (!hasQuests()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    Table alliance = state_["alliance"].table();
    int refresh = alliance["refresh"].integer() + 1;
    double price = mobilizationltCtrl::getRefreshPrice(alliance["matchlev"].integer(), refresh);
    if (!playerGoods::pay(gIDDef::GOLD, price)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
    alliance.set("refresh", refresh);
    int kind = refresh * getPsnMissionDta().count();
    for (const Table::Entry& e : getPsnMissionDta()) {
      Table quest = e.value.table();
      quest.set("id", kQuestKinds[kind++ % std::size(kQuestKinds)]);
      askModule("taskCtrl", "replace", {quest["dynamicId"], quest["id"]});
    }
    answer("MESSAGE_ALLIANCE_TASK_FRESH");
    announce("MESSAGE_ALLIANCE_TASK_UPDATE_UPDATAEVENT", {{"isComplete", false}});
  });
}

Request playerMobilizationCtrl::reqGetStageAward(const Table& choices) {
  return putOff("playerMobilizationCtrl.reqGetStageAward", std::tie(choices),
                [this](const Table& choices) {
                  Table personal = getPersonalMissionData(), taken;
                  const int stages = getStageAwardCount();
                  if (stages == 0)
                    return answer("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK",
                                  {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
                  // Without a choice for each stage the others' rewards would be lost.
                  Table options = personal["awardListInfo"].table();
                  for (int stage = 1; stage <= stages; ++stage)
                    if (!choices.byId(stage).num())
                      return answer("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK",
                                    {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
                  for (int stage = 1; stage <= stages; ++stage)
                    for (const Value& option : options[stage].table().values())
                      if (option["index"].num() == choices.byId(stage).num()) {
                        playerGoods::gainList(option["reward"].table());
                        taken.push(option);
                      }
                  personal.set("awardInfo", taken);
                  answer("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK");
                  tellRewards();
                });
}

// ---- rankings and log

Request playerMobilizationCtrl::reqGroupRankInfo(int startIndex) {
  return putOff("playerMobilizationCtrl.reqGroupRankInfo", std::tie(startIndex),
                [this](int startIndex) {
                  int count = state_["groupRanking"].table().size();
                  bool hasMore = startIndex <= count;
                  shownRanks_ = std::max(shownRanks_, std::min(count, startIndex + kRankPage - 1));
                  answer("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK", {{"hasMore", hasMore}});
                });
}

Request playerMobilizationCtrl::reqRankInfo() {
  return putOff("playerMobilizationCtrl.reqRankInfo",
                [this] { answer("MESSAGE_ALLIANCE_TASK_USER_INFO_BACK"); });
}

Request playerMobilizationCtrl::reqOperateLog(int rowsHeld) {
  return putOff("playerMobilizationCtrl.reqOperateLog", std::tie(rowsHeld), [this](int rowsHeld) {
    Table log = state_["log"].table();
    if (rowsHeld >= log.size()) return answer("MESSAGE_ALLIANCE_NOMORE_TASK_LOG");
    int last = std::min(log.size(), rowsHeld + kLogPage);
    for (int i = shownLog_.size() + 1; i <= last; ++i) shownLog_.push(log[i]);
    answer("MESSAGE_ALLIANCE_UPDATE_TASK_LOG");
  });
}
