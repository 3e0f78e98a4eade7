#include "app/realm/shared/tasks.h"

#include <algorithm>

#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/base/configTable.h"

static const ConfigTable kinds("task");

void tasks::advance(OwnTaskId dynamicId, double by) {
  auto task = module<taskCtrl>().getTaskCellByDynamicId(dynamicId);
  if (!task || task->status() > gTaskStatus::PROCESS) return;
  task->current(std::min(task->target(), task->current() + by));
  task->status(task->current() >= task->target() ? gTaskStatus::COMPLETE : gTaskStatus::PROCESS);
  push("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", {{"dynamicId", dynamicId}});
}

Table tasks::takeReward(OwnTaskId dynamicId) {
  auto task = module<taskCtrl>().getTaskCellByDynamicId(dynamicId);
  if (!task || task->status() != gTaskStatus::COMPLETE) return {};
  task->status(gTaskStatus::REWARD);
  return kinds.value(task->taskId(), "reward").table().copy();
}

Table tasks::replace(OwnTaskId dynamicId, TaskId taskId) {
  auto task = module<taskCtrl>().getTaskCellByDynamicId(dynamicId);
  if (!task) return {};
  const Table given = takeReward(dynamicId);
  playerGoods::gainList(given);
  task->taskId(taskId.integer());
  task->status(gTaskStatus::PROCESS);
  task->current(0);
  task->target(kinds.value(taskId, "num").num());
  return given;
}
