// Reads records written as text: {mode = 1, res = {960, 1136}, title = "x"}. A value without a name
// gets the next position in the list. The text is parsed as data and never executed.
#pragma once

#include <optional>
#include <string_view>

#include "engine/base/value.h"

// Reads a record, number, text or bool. Returns nothing for a malformed text.
std::optional<Value> readLiteral(std::string_view text);
// Reads a record written as text. Returns an empty record for a text that can't be read, and
// nothing only for "nil" or no text at all.
Value VornDUnserialize(const Value& str);
