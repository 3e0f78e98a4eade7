// Named values that the client remembers for each player until it ends. They aren't stored on the
// device.
#pragma once

#include "engine/base/value.h"

// Keeps a value for the player who is logged in. Setting nothing removes the value.
void gSetUidParam(Key paramName, const Value& value);
Value gGetUidParam(Key paramName);
