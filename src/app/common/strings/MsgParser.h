// The word filter for all that players write.
#pragma once

#include "engine/base/value.h"

namespace MsgParser {

// Loads the word list. The first call of `getString` does this too, if necessary.
void init();
// The text with every listed word masked; nothing if `s` isn't a text.
Value getString(const Value& s);

}  // namespace MsgParser
