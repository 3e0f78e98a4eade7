#include "app/state/activities/taskCtrl.h"

#include <algorithm>

#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(taskCtrl);
MODULE_OPERATION(taskCtrl, getTaskCellByDynamicId);
MODULE_OPERATION(taskCtrl, advance);
MODULE_OPERATION(taskCtrl, replace);

namespace {

const ConfigTable kinds("task");

}  // namespace

std::optional<TaskCell> taskCtrl::getTaskCellByDynamicId(const Value& dynamicId) const {
  const Value task = records("tasks")["tasks"].table().byId(dynamicId);
  return task.isTable() ? std::optional<TaskCell>(task) : std::nullopt;
}

void taskCtrl::advance(const Value& dynamicId, double by) {
  auto task = getTaskCellByDynamicId(dynamicId);
  if (!task || task->status() > gTaskStatus::PROCESS) return;
  task->current(std::min(task->target(), task->current() + by));
  task->status(task->current() >= task->target() ? gTaskStatus::COMPLETE : gTaskStatus::PROCESS);
  push("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", {{"dynamicId", dynamicId}});
}

void taskCtrl::replace(const Value& dynamicId, const Value& taskId) {
  auto task = getTaskCellByDynamicId(dynamicId);
  if (!task) return;
  if (task->status() == gTaskStatus::COMPLETE) playerGoods::gainList(task->reward());
  task->taskId(taskId.integer());
  task->status(gTaskStatus::PROCESS);
  task->current(0);
  task->target(kinds.value(taskId, "num").num());
  task->reward(kinds.value(taskId, "reward").table().copy());
}

Request taskCtrl::reqGetTaskReward(const Value& dynamicId) {
  return ask("taskCtrl.reqGetTaskReward", {dynamicId});
}
