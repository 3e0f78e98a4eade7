// Shows received rewards, one panel at a time. Rewards that arrive while the panel is open, or
// while a screen holds them back, are queued.
#pragma once

#include "engine/base/value.h"

// Shows or queues the items, a list of {id, count}. With `askWait`, shows the oldest queued reward
// instead, unless rewards have to wait.
void VornDShowRewardPanel(const Value& rewardId, const Value& itemData = {}, bool askWait = false);

// While this is set for the player (gSetUidParam), rewards wait.
inline constexpr const char* kRewardForceWait = "reward_force_wait";
