// The tasks of the circus, which two players do together.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace circusTroupeRead {

// The partner's task; nothing for a task that is done alone.
Value getCooprateTaskIdBySelfTaskId(TaskId taskId);

}  // namespace circusTroupeRead
