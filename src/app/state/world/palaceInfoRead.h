// The pictures of a kingdom's palace.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace palaceInfoRead {

std::string getIcon(const Value& model, bool isBig = false);

}  // namespace palaceInfoRead
