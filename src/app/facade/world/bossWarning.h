#pragma once

#include "engine/base/fn.h"
#include "engine/base/value.h"

// Sends an army against a boss, by calling `march`. A player who has used up today's rewards of the
// boss is asked first.
void warnOfSpentRewards(const Value& boss, Fn<void()> march);
