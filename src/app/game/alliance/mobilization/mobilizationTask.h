// A task of the mobilization as the screens pass it to each other, and the texts that they share.
#pragma once

#include <string>

#include "app/state/contests/playerMobilizationCtrl.h"
#include "engine/widgets/button.h"

struct TaskEntry : Record {
  RECORD(TaskEntry)
  FIELD(MobilizationTask, mission)
  FIELD(int, taskType)  // gMobilizationTaskType
};
TaskEntry taskEntry(const MobilizationTask& mission, int taskType);
// Sample data: the player's own task in that state.
TaskEntry ownTaskSample(int status);
// Shows what the player can do with the task, or tells them why they can do nothing.
void openTaskDetail(const TaskEntry& entry);

// Shows a loading mark on the button until the answer comes.
void showTaskLoading(Button& button);

// How many more tasks the player may accept.
int acceptsLeft();
std::string taskScoreText(double point);                    // "Points +80"
std::string taskDescription(int tasktypeid);                // "Gather 200,000 food"
std::string taskProgress(const MobilizationTask& mission);  // "120,000/200,000"
std::string taskTimeLeft(const std::optional<Countdown>& time);
// The alliance for which the player takes part, with its abbreviation.
std::string originAllianceName();

// How far a score has come in its league.
struct StageProgress {
  int stage = 1;
  double percent = 0;  // progress within the stage
  std::string text;    // "120/800", or "MAX" beyond the last stage
  bool isLast = false;
};
StageProgress stageProgress(double score, int league);
