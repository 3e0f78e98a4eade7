// What the client remembers of each player until it ends, by name; nothing of it is stored.
#pragma once

#include "engine/base/value.h"

// Keeps a value for the player who is logged in. Storing nothing forgets the name.
void gSetUidParam(Key paramName, const Value& value);
Value gGetUidParam(Key paramName);
