// The panel that shows what was received, one at a time: what comes while it is open, or while a
// screen keeps rewards back, waits.
#pragma once

#include "engine/base/value.h"

// Shows the items now or lets them wait; `itemData` is a list of {id, count}. With `askWait` the
// oldest that waits is shown instead, if the way is free.
void VornDShowRewardPanel(const Value& rewardId, const Value& itemData = {}, bool askWait = false);

// While this is set for the player (gSetUidParam), rewards wait.
inline constexpr const char* kRewardForceWait = "reward_force_wait";
