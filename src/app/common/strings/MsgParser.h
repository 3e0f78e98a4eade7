// The word filter for all that players write.
#pragma once

#include "engine/base/value.h"

namespace MsgParser {

// Reads the word list, once; the first text does it too.
void init();
// The text with every listed word masked; nothing when it is no text.
Value getString(const Value& s);

}  // namespace MsgParser
