// Tasks and their rewards.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

// Gives typed access to one task's record. The getters return the same values as the fields, under
// other names. taskCtrl wraps the entry it finds in a TaskCell, and the order for the reward takes
// a dynamic id, not a taskId.
struct TaskCell : Record {
  RECORD(TaskCell)
  FIELD(Value, dynamicId)
  FIELD(int, taskId)
  FIELD(int, status)  // gTaskStatus
  FIELD(double, current)
  FIELD(double, target)
  int getTaskId() const { return taskId(); }
  int getTaskStatus() const { return status(); }
  double getCurrentNum() const { return current(); }
  double getTargetNum() const { return target(); }
};

class taskCtrl : public PlayerModule {
 public:
  std::optional<TaskCell> getTaskCellByDynamicId(OwnTaskId dynamicId) const;

  // MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK {data = {err, data = {dynamicId}}}
  static constexpr Order<void(OwnTaskId dynamicId)> reqGetTaskReward{"taskCtrl.reqGetTaskReward"};
};
