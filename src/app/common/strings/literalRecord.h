// Records written as text: {mode = 1, res = {960, 1136}, title = "x"}. A value without a name takes
// the next place of the list. They are read as data and never run.
#pragma once

#include <optional>
#include <string_view>

#include "engine/base/value.h"

// Nothing for a text that is none.
std::optional<Value> readLiteral(std::string_view text);
// The same for those who want a record in any case: an empty one for whatever can't be read. Only
// "nil" and no text at all give nothing.
Value VornDUnserialize(const Value& str);
