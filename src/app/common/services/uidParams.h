// Named values that are remembered for each player until the client ends. They aren't stored on the
// device.
#pragma once

#include "engine/base/value.h"

// Keeps a value for the player who is logged in. Setting nothing removes the value.
void gSetUidParam(Key paramName, const Value& value);
Value gGetUidParam(Key paramName);
