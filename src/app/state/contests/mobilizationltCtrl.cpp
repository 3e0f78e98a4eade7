/*
 * Answers questions about the mobilisation's rules from two config tables, one by league and one
 * by task type. The stage functions walk a league's stages from the start and compare the score
 * with each needscore, so they rely on the stages being listed by rising needscore. Nothing is
 * kept between calls.
 */
#include "app/state/contests/mobilizationltCtrl.h"

#include <algorithm>

#include "app/constdef/alliance/mobilizationDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable rules("mobilization");
const ConfigTable tasks("mobilizationTask");

constexpr int kFreeRefreshes = 1;
constexpr double kRefreshStep = 20;

// A league below MATCH_LEV_1 reads the row of MATCH_LEV_1, and one above MATCH_LEV_4 that of
// MATCH_LEV_4.
Table leagueOf(int league) {
  int lv =
      std::clamp(league, gMobilizationMatchDef::MATCH_LEV_1, gMobilizationMatchDef::MATCH_LEV_4);
  return rules.row(lv);
}

Table stagesOf(int league) { return leagueOf(league)["stages"].table(); }

}  // namespace

std::string mobilizationltCtrl::getMobilizationIconByLv(int league) {
  return "icon_mobilization_" + std::to_string(league) + ".png";
}
std::string mobilizationltCtrl::getMobilizationNameByLv(int league) {
  return leagueOf(league)["name"].text();
}

// Reaching a threshold exactly counts. If stages 1 and 2 need 100 and 300 points, a score of 100
// gives 1 and a score of 99 gives 0.
int mobilizationltCtrl::getActivitStage(double score, int league) {
  int stage = 0;
  for (const Value& s : stagesOf(league).values())
    if (score >= s["needscore"].num()) stage = s["stage"].integer();
  return stage;
}

// Stops at the first threshold above the score, so this is the stage being worked on, not the one
// reached. With thresholds 100 and 300, a score of 100 returns a max of 300, while 300 runs
// through the list and returns the last stage with `isLast` set.
mobilizationltCtrl::StageMax mobilizationltCtrl::getCurrentStageMax(double score, int league) {
  StageMax last;
  for (const Value& s : stagesOf(league).values()) {
    last = {s["stage"].integer(), s["needscore"].num(), false};
    if (score < last.max) return last;
  }
  last.isLast = true;
  return last;
}

// Measures from the threshold before the current one. With thresholds 100 and 300, a score of 150
// gives 100 * 50 / 200 = 25 percent, 50 points of 200. Past the last threshold, both points are
// the whole score.
mobilizationltCtrl::StagePercent mobilizationltCtrl::getCurrentStagePercent(double score,
                                                                            int league) {
  double from = 0;
  for (const Value& s : stagesOf(league).values()) {
    double to = s["needscore"].num();
    if (score < to) return {100 * (score - from) / (to - from), score - from, to - from};
    from = to;
  }
  return {100, score, score};
}

Table mobilizationltCtrl::getStageAward() {
  Table rows;
  for (int league = 1; league <= gMobilizationMatchDef::MATCH_LEV_4; ++league)
    for (const Value& s : stagesOf(league).values())
      rows.push(Table{{"matchlev", league}, {"stage", s["stage"]}, {"needscore", s["needscore"]}});
  return rows;
}

Table mobilizationltCtrl::getNewStageReward(int league) { return stagesOf(league).deepCopy(); }
Table mobilizationltCtrl::getNewRankReward(int league) {
  return leagueOf(league)["ranks"].table().deepCopy();
}

Table mobilizationltCtrl::getRankAward() {
  Table rows;
  for (int league = 1; league <= gMobilizationMatchDef::MATCH_LEV_4; ++league)
    for (const Value& row : getNewRankReward(league).values()) {
      // The rows are deep copies from `getNewRankReward`, so adding the league here leaves the
      // config table as it is.
      row.table().set("match_lev", league);
      rows.push(row);
    }
  return rows;
}

// The first refresh is free: n = 1 costs 0, n = 2 costs 20 and n = 4 costs 60, whatever the
// league.
double mobilizationltCtrl::getRefreshPrice(int league, int n) {
  return std::max(0, n - kFreeRefreshes) * kRefreshStep;
}

std::optional<std::string> mobilizationltCtrl::getTaskName(int tasktypeid) {
  if (!tasks.has(tasktypeid)) return {};
  return "mobilization_task_" + std::to_string(tasktypeid);
}
std::string mobilizationltCtrl::getTaskDes(int tasktypeid) {
  return "mobilization_task_des_" + std::to_string(tasktypeid);
}
Table mobilizationltCtrl::getTaskDesNum(int tasktypeid) {
  return {{"num", tasks.value(tasktypeid, "num")}};
}
Table mobilizationltCtrl::getTaskInfo(int tasktypeid) { return tasks.row(tasktypeid).copy(); }

std::optional<std::string> mobilizationltCtrl::getTaskIcon(int tasktypeid) {
  if (!tasks.has(tasktypeid)) return {};
  return "icon_mobilization_task_" + std::to_string(tasktypeid) + ".png";
}

Table mobilizationltCtrl::getTaskIds() {
  Table ids;
  for (const Table::Entry& e : tasks.rows()) ids.push(parseNumber(e.key.text()));
  return ids;
}
