// JSON text to values and back.
//
// null reads as nothing, {} and [] both as an empty table. A whole number that a Value can't hold
// exactly reads as its digits, so that long ids come back as they were.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

namespace json {

// The value of a text. A bad one gives nothing, and `error` tells why and in which line.
Value parse(std::string_view text, std::string* error = nullptr);

// What an empty table is written as.
enum class Empty { Record, List };
// Functions, objects and anything else without a JSON form are left out, or null in a list.
std::string write(const Value& value, Empty empty = Empty::Record);

// The table in a JSON file of the resources or at a path. A missing or bad one gives an empty table
// and a line in the log with the file's name and place.
Table readFile(std::string_view name);
// The same of a file that may be missing.
Table readFileIfAny(std::string_view name);

}  // namespace json
