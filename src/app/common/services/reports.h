// Calls that may fail, and values for the report of the running game.
#pragma once

#include "engine/base/value.h"

// The function's result; nothing when it fails, which is told like any other error.
Value gTryCall(const Value& func, const Args& args = {});
// Hands a value to the game flow's reports.
void gReport(std::string_view name, const Value& value);
