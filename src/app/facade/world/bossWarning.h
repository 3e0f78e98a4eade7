#pragma once

#include "engine/base/fn.h"
#include "engine/base/value.h"

// Sends an army against a boss. Who has had all of its rewards today is asked first.
void warnOfSpentRewards(const Value& boss, Fn<void()> march);
