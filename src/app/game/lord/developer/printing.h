// What demos and checks tell the log.
#pragma once

#include <initializer_list>
#include <string_view>

#include "engine/base/value.h"

// One line; several values are parted by tab characters.
void print(std::initializer_list<Value> values);
// A value under its label, with what it holds down to that many levels, a line each.
void dump(const Value& value, std::string_view label, int depth);
