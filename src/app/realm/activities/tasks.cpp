// Tasks and their rewards.

#include "app/realm/shared/tasks.h"

#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/taskCtrl.h"

namespace {

const Rule claim(taskCtrl::reqGetTaskReward, [](OwnTaskId dynamicId) -> Answer {
  // An unknown id and an unfinished task both count as not ready and get the same error.
  auto task = module<taskCtrl>().getTaskCellByDynamicId(dynamicId);
  // Read before takeReward runs, so the answer reports the status that the task had when the claim
  // came in.
  const bool isReady = task && task->status() == gTaskStatus::COMPLETE;
  const std::string_view error = isReady ? gErrDef::Err_None : gErrDef::Err_CONDITION_NOT_REACH;
  playerGoods::gainList(tasks::takeReward(dynamicId));
  const Table data{{"err", error}, {"data", Table{{"dynamicId", dynamicId}}}};
  return {"MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK", {{"err", error}, {"data", data}}};
});

}  // namespace
