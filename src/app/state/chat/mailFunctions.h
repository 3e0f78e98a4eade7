// Rules about mails and those who write them.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace mailFunctions {

// A player's name with the abbreviation of his alliance before it, if he has one, and his kingdom
// behind it, if one is given.
std::string getWrappedName(const Value& abbr, const Value& nickName, const Value& kid = {});

}  // namespace mailFunctions
