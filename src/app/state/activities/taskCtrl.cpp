#include "app/state/activities/taskCtrl.h"

#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"

PLAYER_MODULE(taskCtrl);
MODULE_OPERATION(taskCtrl, getTaskCellByDynamicId);

std::optional<TaskCell> taskCtrl::getTaskCellByDynamicId(OwnTaskId dynamicId) const {
  const Value task = records("tasks")["tasks"].table().byId(dynamicId);
  return task.isTable() ? std::optional<TaskCell>(task) : std::nullopt;
}

Request taskCtrl::reqGetTaskReward(OwnTaskId dynamicId) {
  return tellLoss(ask("taskCtrl.reqGetTaskReward", {dynamicId}),
                  "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", {{"dynamicId", dynamicId}});
}
