// The tasks of the circus, which two players do together.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace circusTroupeRead {

// The id of the task that the player's partner does; nothing for an unknown task.
Value getCooprateTaskIdBySelfTaskId(TaskId taskId);

}  // namespace circusTroupeRead
