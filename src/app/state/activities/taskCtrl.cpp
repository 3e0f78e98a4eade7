/*
 * Looks a task up by dynamic id in the "tasks" record; an entry that isn't a table gives nothing.
 */
#include "app/state/activities/taskCtrl.h"

#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"

PLAYER_MODULE(taskCtrl);
MODULE_OPERATION(taskCtrl, getTaskCellByDynamicId);

std::optional<TaskCell> taskCtrl::getTaskCellByDynamicId(OwnTaskId dynamicId) const {
  const Value task = records("tasks")["tasks"].table().byId(dynamicId);
  return task.isTable() ? std::optional<TaskCell>(task) : std::nullopt;
}
