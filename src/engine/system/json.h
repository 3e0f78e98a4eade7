// JSON text to values and back.
//
// null is read as nothing, {} and [] both as an empty table. A whole number that a Value can't hold
// exactly is read as a text of its digits, so that long ids survive unchanged.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

namespace json {

// Returns the value of a JSON text. For an invalid one, returns nothing and sets `error` to the
// line and the reason.
Value parse(std::string_view text, std::string* error = nullptr);

// What an empty table is written as.
enum class Empty { Record, List };
// Functions, objects and anything else without a JSON form are left out of a record, and written as
// null in a list.
std::string write(const Value& value, Empty empty = Empty::Record);

// Returns the table in a JSON file, given by its resource name or path. If the file is missing or
// invalid, logs where and why, and returns an empty table.
Table readFile(std::string_view name);
// Like `readFile`, for a file that may be missing.
Table readFileIfAny(std::string_view name);

}  // namespace json
