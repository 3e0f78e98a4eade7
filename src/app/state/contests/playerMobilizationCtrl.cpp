/*
 * Serves the player's view of the alliance mobilisation from the "mobilization" records, and works
 * out the player's status, waiting rewards and rankings. `getUserMobiAliStatus` is the base on
 * which `isTakingPart`, `hasQuests`, `hasShare` and `getCurAliStatus` rest, and these in turn gate
 * the reward counts and the alliance's score. The module itself keeps only the chosen stage
 * rewards with their round, and how many log and ranking rows to show. Those row numbers grow when
 * a request for another page succeeds.
 */
#include "app/state/contests/playerMobilizationCtrl.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(playerMobilizationCtrl);

namespace {

constexpr int kLogPage = 10, kRankPage = 10;

// The module is looked up inside the function, at the time of the count, so building this static
// object needs no player module.
const FeatureEntry<ActivityRewards> ofStages(
    {gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY,
     [] { return module<playerMobilizationCtrl>().getStageAwardCount(); }});
// A completed task counts as a waiting reward, since the player can only take another task after
// handing it in.
const FeatureEntry<ActivityRewards> ofTask(
    {gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY, [] {
       const playerMobilizationCtrl& own = module<playerMobilizationCtrl>();
       const MobilizationTask task = own.getPersonalMissionData()["curmission"];
       // There is one current task at a time, so this count is 0 or 1.
       return int(own.isTakingPart() &&
                  task.taskstatus() == gMobilizationTaskStatus::TASK_STATUS_COMPLETE);
     }});
const FeatureEntry<ActivityRewards> ofQuests(
    {gACtivityCenterUIEnum::MOBILIZATION_QUESTS,
     [] { return module<playerMobilizationCtrl>().getReceiveStatusAndNum().count; }});

Value known(const char* part) { return records("mobilization")[part]; }

}  // namespace

// When a task or a quest changes, the number of waiting rewards may change too, so this refreshes
// the activity's red point.
playerMobilizationCtrl::playerMobilizationCtrl() {
  VornDAddMessages(
      this,
      {"MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK",
       "MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS"},
      [](const Table&) {
        push("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
             {{"eventID", gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY}});
      });
}

MobilizationStatus playerMobilizationCtrl::getActivityStatus() const { return known("activity"); }

std::optional<Table> playerMobilizationCtrl::getAllianceMobiInfo() const {
  Value info = known("alliance");
  return info.isTable() ? std::optional(info.table()) : std::nullopt;
}

// The first check that applies wins, so their order matters. A closed event comes before a status
// set in the records, and that before the computed ones. A player without an alliance at the start
// gets `STATUS_NOT_JOIN_WHEN_START` even if the castle is too low as well, and a castle that is
// too low hides a change of alliance. Only then is the present alliance compared with the first
// one: the same is normal, and another is told apart from none.
int playerMobilizationCtrl::getUserMobiAliStatus() const {
  using namespace gMobilizationAliStatus;
  if (getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_CLOSE)
    return END_ACTIVITY_SETTLEMENT;
  if (const Value decided = known("playerStatus"); !decided.isNothing()) return decided.integer();
  const double aid = double(module<realmWorld>().own().minfo().aid()),
               origin = known("originAid").num();
  if (!origin) return STATUS_NOT_JOIN_WHEN_START;
  if (playerCity().getCastleLv() < MOBILIZATION_CASTLE_NEED) return STATUS_NOT_CASTLE_NOTENOUGH;
  if (aid == origin) return STATUS_NORMAL;
  return aid ? STATUS_NOT_ORIGIN_ALLIANCE : STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI;
}

// Whether the points and the rank of the player's alliance count for the player. They don't if the
// alliance had too few members at the start, or if the player had no alliance then or has none now.
int playerMobilizationCtrl::getCurAliStatus() const {
  using namespace gMobilizationAliStatus;
  const int status = getUserMobiAliStatus();
  // The present alliance is tested on its own, because a status such as
  // `STATUS_NOT_CASTLE_NOTENOUGH` is returned before the alliances are compared and says nothing
  // about it. A player who has moved to another alliance stays active, since
  // `STATUS_NOT_ORIGIN_ALLIANCE` isn't among the excluded ones.
  const bool isActive = module<realmWorld>().own().minfo().aid() &&
                        status != STATUS_ALLIANCE_UNORGANIZED &&
                        status != STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI &&
                        status != STATUS_NOT_JOIN_WHEN_START && !getOriginAlliance().isEmpty();
  return isActive ? gMobiCurAliStatus::CUR_ALI_ACTIVE : gMobiCurAliStatus::CUR_ALI_INVALID;
}

double playerMobilizationCtrl::getBuyCost() const { return MOBILIZATION_BUY_COST; }

Table playerMobilizationCtrl::getPersonalMissionData() const { return known("personal").table(); }
Table playerMobilizationCtrl::getOriginAlliance() const {
  const auto alliance = module<realmWorld>().alliance(known("originAid"));
  return alliance ? alliance->property().table : getPersonalMissionData()["allianceinfo"].table();
}
Table playerMobilizationCtrl::getPsnMissionDta() const { return known("quests").table(); }

Table playerMobilizationCtrl::getOperateLog() const {
  const Table log = known("log").table();
  Table shown;
  // Tables count from 1. `shownLog_` can be larger than the log, since `reqOperateLog` adds a
  // whole page even when fewer entries came, so the shorter of the two ends the loop.
  for (int i = 1; i <= std::min(shownLog_, log.size()); ++i) shown.push(log[i]);
  return shown;
}

// The choices kept here hold only for the event whose closing time was noted with them. Once
// another event runs, the times differ and the recorded choices are returned instead, as a copy.
Table playerMobilizationCtrl::getSelectInfo() const {
  const auto end = getActivityStatus().closetime();
  return end && end->finishTime() == choicesRound_ ? choices_
                                                   : known("personal")["choices"].table().copy();
}

// The choices are stored before they are sent, so while a closing time is known `getSelectInfo`
// returns them at once, without waiting for the server. With no closing time the round is 0.
void playerMobilizationCtrl::selectInfo(const Table& choices) {
  const auto end = getActivityStatus().closetime();
  choices_ = choices;
  choicesRound_ = end ? end->finishTime() : 0;
  sendChoices();
}

// Sends the player's choice of stage rewards again until the server has the latest one, even if an
// older one arrives late. If the player doesn't claim the rewards in time, the server gives the
// chosen ones.
void playerMobilizationCtrl::sendChoices() {
  // Keeps what this attempt sends, since the player may choose again before the answer comes.
  const Table sent = choices_.copy();
  noteChoices(sent).then([this, sent](const Answer& answer) {
    const auto end = getActivityStatus().closetime();
    // If the player picks A and then B before A is answered, the answer to A no longer matches
    // `choices_`, so B goes out once more and is the last to arrive. A lost answer also leads to
    // another attempt. The attempts end when the answered choices are the current ones, or when
    // the event they belong to is over.
    const bool isKnown = !answer.isLost && sent.hasSameContent(choices_);
    if (!isKnown && end && end->finishTime() == choicesRound_) sendChoices();
  });
}

bool playerMobilizationCtrl::hasTask() const {
  using namespace gMobilizationTaskStatus;
  const int status = MobilizationTask(getPersonalMissionData()["curmission"]).taskstatus();
  // A task whose time has run out still counts, since the player hasn't given it up yet.
  return status == TASK_STATUS_DOING || status == TASK_STATUS_COMPLETE ||
         status == TASK_STATUS_TIME_OUT;
}

// A castle that is too low shuts the player out of the alliance's tasks, but not of their own
// quests; that is the difference from `isTakingPart`.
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

playerMobilizationCtrl::Receivable playerMobilizationCtrl::getReceiveStatusAndNum() const {
  if (!hasQuests()) return {};
  int count = 0;
  // The records only name the quests, so the state of each is asked from `taskCtrl` by its
  // `dynamicId`. Completed quests stop counting when `hasQuests` turns false.
  for (const Table::Entry& e : getPsnMissionDta())
    count += askModule("taskCtrl", "getTaskCellByDynamicId", {e.value["dynamicId"]})["status"] ==
             gTaskStatus::COMPLETE;
  return {count > 0, count};
}

bool playerMobilizationCtrl::hasShare() const {
  const auto info = getAllianceMobiInfo();
  return info && (*info)["psnScore"].num() > 0 &&
         getUserMobiAliStatus() == gMobilizationAliStatus::STATUS_NORMAL;
}

// Rewards wait only in the settling phase, for a player with a share, and only while `awardInfo`
// is still empty. The number of the last stage reached serves as the count, so a score in stage 3
// gives 3. `hasShare` has to be tested before `info` is read, because it is false when there is no
// alliance info.
int playerMobilizationCtrl::getStageAwardCount() const {
  bool isOver = getActivityStatus().status() == gMobilizationActivityStatus::ACTIVITY_CALCULATE;
  auto info = getAllianceMobiInfo();
  if (!isOver || !hasShare() || !getPersonalMissionData()["awardInfo"].table().isEmpty()) return 0;
  return mobilizationltCtrl::getActivitStage((*info)["score"].num(), (*info)["matchlev"].integer());
}

// ---- rankings

// The entries of `list`, the highest score first. `score` replaces the score in the entry of
// `ownId`.
std::vector<Value> playerMobilizationCtrl::ranked(const char* list, const char* idField,
                                                  const Value& ownId, const Value& score) const {
  std::vector<Value> entries = known(list).table().values();
  for (Value& entry : entries) {
    if (entry[idField] != ownId) continue;
    // The entry is copied before its score changes, so that the records keep their own value.
    Table own = entry.table().copy();
    own.set("score", score);
    entry = own;
  }
  // Sorting comes after the replacement, so the own entry stands where its new score puts it. The
  // sort is stable, so equal scores keep the order of the list and their ranks don't change from
  // call to call.
  std::ranges::stable_sort(entries, std::ranges::greater(),
                           [](const Value& entry) { return entry["score"].num(); });
  return entries;
}

// The score of the alliance from the start comes from the "alliance" record instead of the list.
// Because alliances that can't be found are dropped here, `getGroupRankInfo` can use each entry's
// alliance without a test.
std::vector<Value> playerMobilizationCtrl::groupRanking() const {
  std::vector<Value> alliances =
      ranked("groupRanking", "aid", known("originAid"), known("alliance")["score"]);
  std::erase_if(alliances, [](const Value& entry) {  // dissolved alliances
    return !module<realmWorld>().alliance(entry["aid"]);
  });
  return alliances;
}

double playerMobilizationCtrl::getAllianceScore() const {
  const bool isActive = getCurAliStatus() == gMobiCurAliStatus::CUR_ALI_ACTIVE;
  return isActive ? getGroupRankInfo()["score"].num() : 0;
}

Table playerMobilizationCtrl::getGroupRankInfo() const {
  Table rows;
  int rank = 0, own = 0;
  const double ownAid = double(module<realmWorld>().own().minfo().aid());
  // This is the score for when the player's present alliance isn't in the ranking. If it is, its
  // entry replaces the value, also for a player who has moved to another alliance of the group.
  Value score = ownAid == known("originAid").num() ? known("alliance")["score"] : 0;
  for (const Value& entry : groupRanking()) {
    ++rank;
    AllianceProperty property = module<realmWorld>().alliance(entry["aid"])->property();
    if (double(property.aid()) == ownAid) {
      own = rank;
      score = entry["score"];
    }
    // Further rows are left out, but the loop goes on, because the player's alliance may stand
    // lower and its rank and score are still wanted. With `shownRanks_` at 10 and the alliance in
    // place 14, there are 10 rows and `currank` is 14. Until a page has been fetched,
    // `shownRanks_` is 0 and there are no rows.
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
  return {{"rankdata", rows}, {"currank", own}, {"score", score}};
}

Table playerMobilizationCtrl::getAllianceRankInfo() const {
  Table rows;
  int own = 0;
  const MemberInfo self = module<realmWorld>().own().minfo();
  const double ownUid = double(self.uid());
  const bool isOrigin = double(self.aid()) == known("originAid").num();
  const Value score = isOrigin ? known("alliance")["psnScore"] : 0;
  // Members who weren't in this alliance at the start have a ranking of their own, in which the
  // player's score is set to 0.
  for (const Value& entry :
       ranked(isOrigin ? "memberRanking" : "newAllianceRanking", "uid", ownUid, score)) {
    auto lord = module<realmWorld>().lord(entry["uid"]);
    // Entries without a known lord are skipped before a rank is given, so the ranks have no gaps.
    // The size plus one before the push and the size after it are the same number, which makes
    // `own` the rank of the player's row.
    if (!lord) continue;
    rows.push(Table{{"rank", rows.size() + 1},
                    {"score", entry["score"]},
                    {"uid", entry["uid"]},
                    {"uInfo", Table{{"nickName", lord->uinfo().nickName()}}}});
    if (entry["uid"].num() == ownUid) own = rows.size();
  }
  return {{"rankdata", rows}, {"currank", own}, {"score", score}};
}

// ---- requests

Request playerMobilizationCtrl::reqGroupRankInfo(int startIndex) {
  return getRanks(startIndex).then([startIndex](const Answer& answer) {
    int& shown = module<playerMobilizationCtrl>().shownRanks_;
    // The rows shown reach the end of the fetched page: a start index of 11 gives 11 + 10 - 1 =
    // 20. Taking the larger value keeps a repeated request for the first page from hiding later
    // ones.
    if (answer.isDone()) shown = std::max(shown, startIndex + kRankPage - 1);
  });
}

Request playerMobilizationCtrl::reqOperateLog(int rowsHeld) {
  return getLog(rowsHeld).then([rowsHeld](const Answer& answer) {
    int& shown = module<playerMobilizationCtrl>().shownLog_;
    // `rowsHeld` is a number of rows, not the index of the first new one, so nothing is
    // subtracted: 10 rows held give 20. A request that fails leaves the log at its present length.
    if (answer.isDone()) shown = std::max(shown, rowsHeld + kLogPage);
  });
}
