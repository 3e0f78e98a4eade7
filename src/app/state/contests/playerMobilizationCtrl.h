// The alliance mobilisation: tasks that the members take, and the scores of alliances.
#pragma once

#include <optional>
#include <vector>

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

  // ---- for samples and tests: phases, with their usual lengths and all that belongs to them
  Request setState(int status);         // gMobilizationActivityStatus
  Request setPlayerStatus(int status);  // gMobilizationAliStatus, whatever the facts say

  MobilizationStatus getActivityStatus() const;
  // {score, psnScore, matchlev, newmatchlev, grouprank, refresh, MissionData, allianceInfo};
  // nothing for a player outside the activity.
  std::optional<Table> getAllianceMobiInfo() const;
  // The alliances of the league's group, {aid, score}, the best first.
  std::vector<Value> ranked(const char* list, const char* idField, const Value& ownId,
                            const Value& score) const;
  std::vector<Value> groupRanking() const;
  // {curmission, missiontimes, buymissiontimes, totalmissiontimes, matchlev, awardInfo,
  // awardListInfo, allianceinfo}
  Table getPersonalMissionData() const;
  // {abbr, name} of the alliance that the player takes part with: the present ones, or those from
  // the start if it was dissolved.
  Table getOriginAlliance() const;
  Table getPsnMissionDta() const;    // the player's quests
  int getUserMobiAliStatus() const;  // gMobilizationAliStatus
  int getStanding() const;           // the same, also once the round has closed
  int getCurAliStatus() const;       // gMobiCurAliStatus
  // Whether the player's tasks, and his quests, can be worked on now.
  bool isTakingPart() const;
  bool hasQuests() const;
  bool hasTask() const;  // he has taken one, and neither handed it in nor given it up
  // Seconds for who accepts the task now: nothing is handed in once the scores are settled.
  double timeFor(const MobilizationTask& task) const;
  Table getOperateLog() const;  // the newest first, as far as it was fetched
  double getBuyCost() const;
  Table getGroupRankInfo() const;     // {rankdata, currank, score}
  Table getAllianceRankInfo() const;  // the same, of members
  // What he has chosen of this round's stage rewards, and not claimed yet: the option by stage.
  Table getSelectInfo() const;
  void selectInfo(const Table& choices);
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum() const;  // of the player's quests
  // Whether he has earned a part in what his alliance wins, and can still have it.
  bool hasShare() const;
  int getStageAwardCount() const;   // rewards to choose when the round is over
  bool awaitsStageRewards() const;  // some can still come to him

  // ---- requests: MESSAGE_ALLIANCE_TASK_…
  Request reqMissionAccept(int index);             // ACCEPT_BACK
  Request reqMissionAbort(int tasktypeid);         // ABORT_BACK
  Request reqMissionComplete(int tasktypeid);      // COMMIT_BACK
  Request reqMissionDelete(int index, int kind);   // DELETE_BACK
  Request reqAddTimes();                           // ADD_TIME_BACK
  Request reqRefreshQuest();                       // FRESH and UPDATE_UPDATAEVENT
  Request reqGetStageAward(const Table& choices);  // GET_AWARD_BACK
  Request reqGroupRankInfo(int startIndex);        // RANK_INFO_BACK {hasMore}
  Request reqRankInfo();                           // USER_INFO_BACK
  Request reqOperateLog(int rowsHeld);  // MESSAGE_ALLIANCE_UPDATE_TASK_LOG, or _NOMORE_TASK_LOG

 private:
  void sendChoices();

  Table choices_;
  double choicesRound_ = 0;             // the end of the settlement for which they hold
  int shownLog_ = 10, shownRanks_ = 0;  // rows that were fetched
};
