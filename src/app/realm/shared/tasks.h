// The player's tasks, for the contests and activities to which they belong.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace tasks {

// Adds `by` to the task's progress towards its target.
void advance(OwnTaskId dynamicId, double by);
// Returns the reward of a finished task, once: {id, count, id, count, …}. The caller gives it to
// the player.
Table takeReward(OwnTaskId dynamicId);
// Replaces the task by one of another kind. If the old task was finished, gives the player its
// reward first, and returns it.
Table replace(OwnTaskId dynamicId, TaskId taskId);

}  // namespace tasks
