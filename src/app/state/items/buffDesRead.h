// Names of buffs, and their values as players read them.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace buffDesRead {

struct TitleAndValue {
  std::string num;    // the buff's name
  std::string char_;  // "+12%", "+500"
};
TitleAndValue getTitleAndValue(BuffId buffId, const Value& value);
std::string getTitleBase(BuffId buffId);
int getBuffType(BuffId buffId);  // 1 for war, 2 for the city, 3 for others

}  // namespace buffDesRead
