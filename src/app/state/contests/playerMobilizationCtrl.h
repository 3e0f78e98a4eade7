// The alliance mobilisation: tasks that the members take, and the scores of alliances.
#pragma once

#include <optional>
#include <vector>

#include "app/state/base/playerDeeds.h"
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
  FIELD(double, lasttime)  // seconds that the task may take
  FIELD(double, deltime)   // when the task was given up, until another replaces it; else 0
  FIELD(std::optional<Countdown>, endtime)
  FIELD(std::optional<Countdown>, generatetime)
};

class playerMobilizationCtrl : public PlayerModule {
 public:
  playerMobilizationCtrl();
  ~playerMobilizationCtrl() override;

  // ---- phases, with their usual lengths and all that belongs to them
  void setState(int status);         // gMobilizationActivityStatus
  void setPlayerStatus(int status);  // gMobilizationAliStatus, whatever the facts say
  // Towards the player's own task and his quests, where they ask for that deed.
  void count(PlayerDeed deed, double amount);

  MobilizationStatus getActivityStatus() const { return state_["activity"].table(); }
  // {score, psnScore, matchlev, newmatchlev, grouprank, refresh, MissionData, allianceInfo};
  // nothing for a player outside the activity.
  std::optional<Table> getAllianceMobiInfo() const;
  // {curmission, missiontimes, buymissiontimes, totalmissiontimes, matchlev, awardInfo,
  // awardListInfo, allianceinfo}
  Table getPersonalMissionData() const { return state_["personal"].table(); }
  Table getPsnMissionDta() const { return state_["quests"].table(); }
  int getUserMobiAliStatus() const;                  // gMobilizationAliStatus
  int getCurAliStatus() const;                       // gMobiCurAliStatus
  Table getOperateLog() const { return shownLog_; }  // the newest first, as far as it was fetched
  double getBuyCost() const;
  Table getGroupRankInfo() const;     // {rankdata, currank, score}
  Table getAllianceRankInfo() const;  // the same, of members
  Table getSelectInfo() const { return state_["choices"].table(); }
  void selectInfo(const Table& choices) { state_.set("choices", choices); }
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum() const;  // of the player's quests
  int getStageAwardCount() const;             // rewards to choose when the round is over

  // ---- requests: MESSAGE_ALLIANCE_TASK_…
  Request reqMissionAccept(int index);             // ACCEPT_BACK
  Request reqMissionAbort(int tasktypeid);         // ABORT_BACK
  Request reqMissionComplete(int tasktypeid);      // COMMIT_BACK
  Request reqMissionDelete(int index);             // DELETE_BACK
  Request reqAddTimes();                           // ADD_TIME_BACK
  Request reqRefreshQuest();                       // FRESH and UPDATE_UPDATAEVENT
  Request reqGetStageAward(const Table& choices);  // GET_AWARD_BACK
  Request reqGroupRankInfo(int startIndex);        // RANK_INFO_BACK {hasMore}
  Request reqRankInfo();                           // USER_INFO_BACK
  Request reqOperateLog(int rowsHeld);  // MESSAGE_ALLIANCE_UPDATE_TASK_LOG, or _NOMORE_TASK_LOG

 private:
  void beginRound();
  void enter();
  void settle();
  bool hasTask() const;
  bool hasQuests() const;
  bool isTakingPart() const;
  std::vector<Value> groupRanking() const;
  MobilizationTask current() const { return getPersonalMissionData()["curmission"].table(); }
  std::optional<MobilizationTask> task(int index) const;
  void replace(MobilizationTask task);
  void log(int operateType, int tasktypeid);
  void follow();
  void tellRewards();

  Table state_;
  Table shownLog_;
  int shownRanks_ = 0;
  TimerId timer_ = 0;
};
