// The tasks of the circus, which two players do together.
#pragma once

#include "engine/base/value.h"

namespace circusTroupeRead {

// The partner's task; nothing for a task that is done alone.
Value getCooprateTaskIdBySelfTaskId(const Value& taskId);

}  // namespace circusTroupeRead
