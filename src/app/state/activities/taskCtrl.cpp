#include "app/state/activities/taskCtrl.h"

#include <algorithm>

#include "app/constdef/wholeDefine.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(taskCtrl);

taskCtrl::taskCtrl() : tasks_(realm("tasks")["tasks"].table()) {
  for (const Table::Entry& e : tasks_) TaskCell(e.value).dynamicId(parseNumber(e.key.text()));
}

std::optional<TaskCell> taskCtrl::getTaskCellByDynamicId(const Value& dynamicId) const {
  Value task = tasks_.byId(dynamicId);
  return task.isTable() ? std::optional<TaskCell>(task) : std::nullopt;
}

void taskCtrl::advance(const Value& dynamicId, double by) {
  auto task = getTaskCellByDynamicId(dynamicId);
  if (!task || task->status() > gTaskStatus::PROCESS) return;
  task->current(std::min(task->target(), task->current() + by));
  task->status(task->current() >= task->target() ? gTaskStatus::COMPLETE : gTaskStatus::PROCESS);
  announce("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", {{"dynamicId", dynamicId}});
}

void taskCtrl::reqGetTaskReward(const Value& dynamicId) {
  auto task = getTaskCellByDynamicId(dynamicId);
  bool isReady = task && task->status() == gTaskStatus::COMPLETE;
  std::string_view error = isReady ? gErrDef::Err_None : gErrDef::Err_CONDITION_NOT_REACH;
  if (isReady) {
    playerGoods::gainList(task->reward());
    task->status(gTaskStatus::REWARD);
  }
  Table data{{"err", error}, {"data", Table{{"dynamicId", dynamicId}}}};
  answer("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK", {{"err", error}, {"data", data}});
}
