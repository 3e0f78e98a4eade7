// How demos and checks write to the log.
#pragma once

#include <initializer_list>
#include <string_view>

#include "engine/base/value.h"

// Logs one line. Several values are separated by tabs.
void print(std::initializer_list<Value> values);
// Logs a value under its label, with its contents down to `depth` levels, one per line.
void dump(const Value& value, std::string_view label, int depth);
