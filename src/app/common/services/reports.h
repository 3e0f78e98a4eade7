// Calls that may fail, and values for error reports.
#pragma once

#include "engine/base/value.h"

// Calls the function and returns its result. If it fails, reports the error as usual and returns
// nothing.
Value gTryCall(const Value& func, const Args& args = {});
// Adds a named value to the game flow's error reports.
void gReport(std::string_view name, const Value& value);
