// The lines that the player has written since login. If no answer to a line arrives in time, the
// client sends the line again, with the same number. The realm recognises it here, so it appears
// only once.
#pragma once

#include "engine/base/value.h"

namespace ownLines {

// Returns the line's id if `place` already has the line, otherwise nothing. `place` is a channel, a
// chat room or the receiver of a mail.
Value idOf(const Value& place, const Table& line);
void keep(const Value& place, const Table& line, const Value& id);

}  // namespace ownLines
