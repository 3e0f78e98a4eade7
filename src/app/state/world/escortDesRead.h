// The configuration of the carts that players escort.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace escortDesRead {

std::string getCarName(const Value& cartLv);  // text key

}  // namespace escortDesRead
