// The player's tasks, as the contests and activities that they belong to drive them.
#pragma once

#include "engine/base/value.h"

namespace tasks {

// Counts towards a task's target.
void advance(const Value& dynamicId, double by);
// The reward of a task that is done, once: {id, count, id, count, …}. Whoever takes it gives it.
Table takeReward(const Value& dynamicId);
// Begins a task of another kind in its place. One that is done gives its reward first, as answered.
Table replace(const Value& dynamicId, const Value& taskId);

}  // namespace tasks
