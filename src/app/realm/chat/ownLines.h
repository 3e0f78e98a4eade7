// The player's lines since login. If no copy of a line arrives in time, the client sends it again
// with the same number. If the first one did arrive, the line still appears only once.
#pragma once

#include "engine/base/value.h"

namespace ownLines {

// The id of the line if `place` already has it, otherwise nothing.
Value idOf(const Value& place, const Table& line);
void keep(const Value& place, const Table& line, const Value& id);

}  // namespace ownLines
