// The player's tasks, as the contests and activities that they belong to drive them.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace tasks {

// Counts towards a task's target.
void advance(OwnTaskId dynamicId, double by);
// The reward of a task that is done, once: {id, count, id, count, …}. Whoever takes it gives it.
Table takeReward(OwnTaskId dynamicId);
// Begins a task of another kind in its place. One that is done gives its reward first, as answered.
Table replace(OwnTaskId dynamicId, TaskId taskId);

}  // namespace tasks
