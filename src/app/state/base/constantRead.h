// The server's constants: texts by key.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace constantRead {

Table getValue();                           // {value} by key
Value getValueByKey(std::string_view key);  // a text; nothing when there is none

}  // namespace constantRead
