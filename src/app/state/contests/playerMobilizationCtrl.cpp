#include "app/state/contests/playerMobilizationCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/mobilizationDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/realm/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/system/digest.h"

PLAYER_MODULE(playerMobilizationCtrl);

namespace {

using namespace gMobilizationTaskStatus;

const FeatureEntry<ActivityRewards> rewards(
    {gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY,
     [] { return module<playerMobilizationCtrl>().getReceiveStatusAndNum().count; }});

constexpr int kLogPage = 10, kRankPage = 10;

Table countdown(double seconds) {
  return {{"finishTime", serviceFunctions::systemTime() + seconds}};
}

}  // namespace

playerMobilizationCtrl::playerMobilizationCtrl() : state_(realm("mobilization")) {
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
}

playerMobilizationCtrl::~playerMobilizationCtrl() { Scheduler::main().cancel(timer_); }

// A task that took too long is lost; a deleted one makes room for another.
void playerMobilizationCtrl::follow() {
  bool hasChanged = false;
  MobilizationTask own = current();
  if (own.taskstatus() == TASK_STATUS_DOING && own.endtime() &&
      own.endtime()->getRemainTime() <= 0) {
    own.taskstatus(TASK_STATUS_TIME_OUT);
    hasChanged = true;
  }
  const Table missions = state_["alliance"]["MissionData"].table();
  for (int i = 1; i <= missions.size(); ++i) {
    MobilizationTask task = missions[i];
    if (task.deltime() <= 0 || !task.generatetime() || task.generatetime()->getRemainTime() > 0)
      continue;
    replace(task);
    hasChanged = true;
  }
  if (hasChanged) announce("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS");
}

std::optional<Table> playerMobilizationCtrl::getAllianceMobiInfo() const {
  Value info = state_["alliance"];
  return info.isTable() ? std::optional(info.table()) : std::nullopt;
}

int playerMobilizationCtrl::getUserMobiAliStatus() const {
  using namespace gMobilizationAliStatus;
  int status = getActivityStatus().status();
  if (status >= gMobilizationActivityStatus::ACTIVITY_CALCULATE) return END_ACTIVITY_SETTLEMENT;
  if (playerCity().getCastleLv() < MOBILIZATION_CASTLE_NEED) return STATUS_NOT_CASTLE_NOTENOUGH;
  long long aid = module<realmWorld>().own().minfo().aid();
  if (aid == state_["originAid"].num()) return STATUS_NORMAL;
  return aid ? STATUS_NOT_ORIGIN_ALLIANCE : STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI;
}

int playerMobilizationCtrl::getCurAliStatus() const {
  using namespace gMobilizationAliStatus;
  int status = getUserMobiAliStatus();
  // The results belong to the alliance that took part.
  bool isOrigin = module<realmWorld>().own().minfo().aid() == state_["originAid"].num();
  bool isActive = status == STATUS_NORMAL || (status == END_ACTIVITY_SETTLEMENT && isOrigin);
  return isActive ? gMobiCurAliStatus::CUR_ALI_ACTIVE : gMobiCurAliStatus::CUR_ALI_INVALID;
}

double playerMobilizationCtrl::getBuyCost() const { return MOBILIZATION_BUY_COST; }

Table playerMobilizationCtrl::getGroupRankInfo() const {
  Table rows, all = state_["groupRanking"].table();
  int own = 0;
  for (int i = 1; i <= all.size(); ++i) {
    auto alliance = module<realmWorld>().alliance(all[i]["aid"]);
    if (!alliance) continue;
    AllianceProperty property = alliance->property();
    if (property.aid() == state_["originAid"].num()) own = i;
    if (i > shownRanks_) continue;
    rows.push(Table{{"rank", i},
                    {"score", all[i]["score"]},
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
  for (const Value& entry : state_["memberRanking"].table().values()) {
    auto lord = module<realmWorld>().lord(entry["uid"]);
    if (!lord) continue;
    rows.push(Table{{"rank", rows.size() + 1},
                    {"score", entry["score"]},
                    {"uid", entry["uid"]},
                    {"uInfo", Table{{"nickName", lord->uinfo().nickName()}}}});
    if (lord->minfo().uid() == module<realmWorld>().own().minfo().uid()) own = rows.size();
  }
  return {{"rankdata", rows}, {"currank", own}, {"score", state_["alliance"]["psnScore"]}};
}

playerMobilizationCtrl::Receivable playerMobilizationCtrl::getReceiveStatusAndNum() const {
  bool isOver = getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_CALCULATE;
  auto info = getAllianceMobiInfo();
  if (!isOver || !info || !getPersonalMissionData()["awardInfo"].table().isEmpty()) return {};
  int stages =
      mobilizationltCtrl::getActivitStage((*info)["score"].num(), (*info)["matchlev"].integer());
  return {stages > 0, stages};
}

// ---- tasks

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

void playerMobilizationCtrl::reqMissionAccept(int index) {
  auto wanted = task(index);
  Table personal = getPersonalMissionData();
  double left = personal["missiontimes"].num() + personal["buymissiontimes"].num() -
                personal["totalmissiontimes"].num();
  if (!wanted || wanted->deltime() > 0 || left < 1 ||
      current().taskstatus() != TASK_STATUS_TASK_NIL ||
      getCurAliStatus() != gMobiCurAliStatus::CUR_ALI_ACTIVE)
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  MobilizationTask own = wanted->table.deepCopy();
  own.taskstatus(TASK_STATUS_DOING);
  own.curnum(0);
  own.table.set("endtime", countdown(own.lasttime()));
  personal.set("curmission", own);
  personal.set("totalmissiontimes", personal["totalmissiontimes"].num() + 1);
  replace(*wanted);
  log(gMobilizationOperateType::OPERATE_ACCEPT, own.tasktypeid());
  answer("MESSAGE_ALLIANCE_TASK_ACCEPT_BACK");
}

void playerMobilizationCtrl::reqMissionAbort(int tasktypeid) {
  MobilizationTask own = current();
  if (own.tasktypeid() != tasktypeid || own.taskstatus() == TASK_STATUS_TASK_NIL)
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  own.taskstatus(TASK_STATUS_TASK_NIL);
  log(gMobilizationOperateType::OPERATE_ABORT, tasktypeid);
  answer("MESSAGE_ALLIANCE_TASK_ABORT_BACK");
}

void playerMobilizationCtrl::reqMissionComplete(int tasktypeid) {
  MobilizationTask own = current();
  if (own.tasktypeid() != tasktypeid || own.taskstatus() == TASK_STATUS_TASK_NIL ||
      own.taskstatus() == TASK_STATUS_TIME_OUT || own.curnum() < own.conditionnum())
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  own.taskstatus(TASK_STATUS_TASK_NIL);
  Table alliance = state_["alliance"].table();
  for (const char* score : {"score", "psnScore"})
    alliance.set(score, alliance[score].num() + own.point());
  log(gMobilizationOperateType::OPERATE_COMMIT, tasktypeid);
  answer("MESSAGE_ALLIANCE_TASK_COMMIT_BACK");
  announce("MESSAGE_ALLIANCE_TASK_ADD_SCORE_ANIM", {{"score", own.point()}});
  announce("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE");
}

void playerMobilizationCtrl::reqMissionDelete(int index) {
  auto unwanted = task(index);
  if (!unwanted || unwanted->deltime() > 0) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  unwanted->deltime(serviceFunctions::systemTime());
  unwanted->table.set("generatetime", countdown(gMobilizationMissionRegenerate));
  log(gMobilizationOperateType::OPERATE_DELETE, unwanted->tasktypeid());
  answer("MESSAGE_ALLIANCE_TASK_DELETE_BACK");
}

void playerMobilizationCtrl::reqAddTimes() {
  if (!playerGoods::pay(gIDDef::GOLD, getBuyCost()))
    return answer("MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK", {{"err", gErrDef::Err_GOLD_NOT_REACH}});
  Table personal = getPersonalMissionData();
  personal.set("buymissiontimes", personal["buymissiontimes"].num() + 1);
  log(gMobilizationOperateType::OPERATE_BUYTIMES, 0);
  answer("MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK");
}

void playerMobilizationCtrl::reqRefreshQuest() {
  Table alliance = state_["alliance"].table();
  int refresh = alliance["refresh"].integer() + 1;
  double price = mobilizationltCtrl::getRefreshPrice(alliance["matchlev"].integer(), refresh);
  if (!playerGoods::pay(gIDDef::GOLD, price)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
  alliance.set("refresh", refresh);
  answer("MESSAGE_ALLIANCE_TASK_FRESH");
  announce("MESSAGE_ALLIANCE_TASK_UPDATE_UPDATAEVENT", {{"isComplete", false}});
}

void playerMobilizationCtrl::reqGetStageAward(const Table& choices) {
  Table personal = getPersonalMissionData(), taken;
  Receivable receivable = getReceiveStatusAndNum();
  if (!receivable.isThere)
    return answer("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK",
                  {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
  Table options = personal["awardListInfo"].table();
  for (int stage = 1; stage <= receivable.count; ++stage)
    for (const Value& option : options[stage].table().values())
      if (option["index"].num() == choices.byId(stage).num()) {
        playerGoods::gainList(option["reward"].table());
        taken.push(option);
      }
  personal.set("awardInfo", taken);
  answer("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK");
}

// ---- rankings and log

void playerMobilizationCtrl::reqGroupRankInfo(int startIndex) {
  int count = state_["groupRanking"].table().size();
  bool hasMore = startIndex <= count;
  shownRanks_ = std::max(shownRanks_, std::min(count, startIndex + kRankPage - 1));
  answer("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK", {{"hasMore", hasMore}});
}

void playerMobilizationCtrl::reqRankInfo() { answer("MESSAGE_ALLIANCE_TASK_USER_INFO_BACK"); }

void playerMobilizationCtrl::reqOperateLog(int rowsHeld) {
  Table log = state_["log"].table();
  if (rowsHeld >= log.size()) return answer("MESSAGE_ALLIANCE_NOMORE_TASK_LOG");
  int last = std::min(log.size(), rowsHeld + kLogPage);
  for (int i = shownLog_.size() + 1; i <= last; ++i) shownLog_.push(log[i]);
  answer("MESSAGE_ALLIANCE_UPDATE_TASK_LOG");
}
