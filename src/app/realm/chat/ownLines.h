// The player's lines since his login. The client sends one anew, under the number it had, when no
// copy came in time; where the first has arrived all the same, it is said once.
#pragma once

#include "engine/base/value.h"

namespace ownLines {

// The id under which that place has the line already, or nothing.
Value idOf(const Value& place, const Table& line);
void keep(const Value& place, const Table& line, const Value& id);

}  // namespace ownLines
