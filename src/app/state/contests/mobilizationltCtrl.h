// The rules of the alliance mobilisation: leagues, stages, rewards, tasks.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace mobilizationltCtrl {

std::string getMobilizationIconByLv(int league);
std::string getMobilizationNameByLv(int league);  // text key

// ---- stages of the score
int getActivitStage(double score, int league);  // the last stage reached; 0 before the first
struct StageMax {
  std::optional<int> stage;
  double max = 0;
  bool isLast = false;  // all stages are passed
};
StageMax getCurrentStageMax(double score, int league);
struct StagePercent {
  // In the current stage: the percentage reached, the points reached, and all its points.
  double percent = 0, score = 0, span = 0;
};
StagePercent getCurrentStagePercent(double score, int league);
Table getStageAward();                // [{matchlev, stage, needscore}]
Table getNewStageReward(int league);  // [{stage, needscore, reward}]
Table getNewRankReward(int league);   // [{rank = [first, last], reward}]
// Rank rewards go to the first `kRankRewardPlaces` alliances, if they have reached the stage
// `kRankRewardStage`.
inline constexpr int kRankRewardStage = 3, kRankRewardPlaces = 5;
Table getRankAward();                       // [{match_lev, rank, reward}]
double getRefreshPrice(int league, int n);  // price of the n-th refresh of the player's quests

// ---- tasks
std::optional<std::string> getTaskName(int tasktypeid);  // text key
std::string getTaskDes(int tasktypeid);                  // text key with {num}
Table getTaskDesNum(int tasktypeid);                     // {num}
Table getTaskInfo(int tasktypeid);                       // {point, lasttime}
std::optional<std::string> getTaskIcon(int tasktypeid);
Table getTaskIds();

}  // namespace mobilizationltCtrl
