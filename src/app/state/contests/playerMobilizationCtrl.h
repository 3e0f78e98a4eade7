// The alliance mobilisation: tasks for the members, and the scores of the alliances.
#pragma once

#include <optional>
#include <vector>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

struct MobilizationStatus : Record {
  RECORD(MobilizationStatus)
  FIELD(int, status)  // gMobilizationActivityStatus
  FIELD(std::optional<Countdown>, preparetime)
  FIELD(std::optional<Countdown>, calculatetime)
  FIELD(std::optional<Countdown>, closetime)
};

struct MobilizationTask : Record {
  RECORD(MobilizationTask)
  FIELD(int, index)       // the task's place in the alliance's list
  FIELD(int, tasktypeid)  // the kind of task
  FIELD(int, taskstatus)  // gMobilizationTaskStatus
  FIELD(double, point)
  FIELD(double, curnum)
  FIELD(double, conditionnum)
  FIELD(double, lasttime)  // seconds allowed for the task
  FIELD(double, deltime)   // when the task was given up; 0 once it is replaced
  FIELD(std::optional<Countdown>, endtime)
  FIELD(std::optional<Countdown>, generatetime)
};

class playerMobilizationCtrl : public PlayerModule {
 public:
  playerMobilizationCtrl();

  // ---- for samples and tests
  // Begins the phase of a gMobilizationActivityStatus, with its usual length.
  static constexpr Order<void(int status)> setState{"playerMobilizationCtrl.setState"};
  // Makes `getUserMobiAliStatus` return a certain gMobilizationAliStatus instead of the real one.
  static constexpr Order<void(int status)> setPlayerStatus{
      "playerMobilizationCtrl.setPlayerStatus"};

  MobilizationStatus getActivityStatus() const;
  // {score, psnScore, matchlev, newmatchlev, grouprank, refresh, MissionData, allianceInfo};
  // nothing for a player outside the activity.
  std::optional<Table> getAllianceMobiInfo() const;
  // Rankings, the highest score first. `ranked` sorts the entries of `list`, a field of the
  // mobilisation's records. `groupRanking` returns {aid, score} for each alliance in the group in
  // which the player's alliance competes.
  std::vector<Value> ranked(const char* list, const char* idField, const Value& ownId,
                            const Value& score) const;
  std::vector<Value> groupRanking() const;
  // {curmission, missiontimes, buymissiontimes, totalmissiontimes, matchlev, awardInfo,
  // awardListInfo, allianceinfo}
  Table getPersonalMissionData() const;
  // {abbr, name} of the alliance that the player takes part with. If that alliance was dissolved,
  // its name and abbreviation at the start.
  Table getOriginAlliance() const;
  Table getPsnMissionDta() const;    // the player's quests
  int getUserMobiAliStatus() const;  // gMobilizationAliStatus
  int getCurAliStatus() const;       // gMobiCurAliStatus
  // Whether the player can work now on the alliance's tasks (`isTakingPart`) and on their own
  // quests (`hasQuests`).
  bool isTakingPart() const;
  bool hasQuests() const;
  bool hasTask() const;         // whether a task is taken, and neither handed in nor given up
  Table getOperateLog() const;  // the entries fetched so far, the newest first
  double getBuyCost() const;
  // The score of the player's present alliance; 0 if it doesn't count for the player.
  double getAllianceScore() const;
  Table getGroupRankInfo() const;     // {rankdata, currank, score}
  Table getAllianceRankInfo() const;  // the ranking of the alliance's members, in the same form
  // The options that the player has chosen for this round's unclaimed stage rewards, by stage.
  Table getSelectInfo() const;
  void selectInfo(const Table& choices);
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum() const;  // waiting rewards of the player's quests
  // Whether the player has earned a share of the alliance's rewards and can still receive it.
  bool hasShare() const;
  int getStageAwardCount() const;  // stage rewards that the player can choose now

  // ---- requests
  // MESSAGE_ALLIANCE_TASK_ACCEPT_BACK
  static constexpr Order<void(int index)> reqMissionAccept{
      "playerMobilizationCtrl.reqMissionAccept"};
  // MESSAGE_ALLIANCE_TASK_ABORT_BACK
  static constexpr Order<void(int tasktypeid)> reqMissionAbort{
      "playerMobilizationCtrl.reqMissionAbort"};
  // MESSAGE_ALLIANCE_TASK_COMMIT_BACK
  static constexpr Order<void(int tasktypeid)> reqMissionComplete{
      "playerMobilizationCtrl.reqMissionComplete"};
  // MESSAGE_ALLIANCE_TASK_DELETE_BACK
  static constexpr Order<void(int index, int kind)> reqMissionDelete{
      "playerMobilizationCtrl.reqMissionDelete"};
  // MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK
  static constexpr Order<void()> reqAddTimes{"playerMobilizationCtrl.reqAddTimes"};
  // MESSAGE_ALLIANCE_TASK_FRESH and MESSAGE_ALLIANCE_TASK_UPDATE_UPDATAEVENT
  static constexpr Order<void()> reqRefreshQuest{"playerMobilizationCtrl.reqRefreshQuest"};
  // MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK
  static constexpr Order<void(const Table& choices)> reqGetStageAward{
      "playerMobilizationCtrl.reqGetStageAward"};
  Request reqGroupRankInfo(int startIndex);  // MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK {hasMore}
  // MESSAGE_ALLIANCE_TASK_USER_INFO_BACK
  static constexpr Question<void()> reqRankInfo{"playerMobilizationCtrl.reqRankInfo"};
  // MESSAGE_ALLIANCE_UPDATE_TASK_LOG or, at the end of the log, MESSAGE_ALLIANCE_NOMORE_TASK_LOG
  Request reqOperateLog(int rowsHeld);

  // ---- sent by the functions above
  static constexpr Note<void(const Table& choices)> noteChoices{
      "playerMobilizationCtrl.selectInfo"};
  static constexpr Question<void(int startIndex)> getRanks{
      "playerMobilizationCtrl.reqGroupRankInfo"};
  static constexpr Question<void(int rowsHeld)> getLog{"playerMobilizationCtrl.reqOperateLog"};

 private:
  void sendChoices();

  Table choices_;
  double choicesRound_ = 0;             // closing time of the event that `choices_` belongs to
  int shownLog_ = 10, shownRanks_ = 0;  // how many rows screens show
};
