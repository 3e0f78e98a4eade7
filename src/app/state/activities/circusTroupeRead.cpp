/*
 * Looks up a task's partner in the "circusTask" table and offers this as a reader operation.
 */
#include "app/state/activities/circusTroupeRead.h"

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(circusTroupeRead, getCooprateTaskIdBySelfTaskId);

namespace {
const ConfigTable tasks("circusTask");
}

Value circusTroupeRead::getCooprateTaskIdBySelfTaskId(TaskId taskId) {
  return tasks.value(taskId, "partner");
}
