// What works take, and what comes back of those that are given up.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace payment {

bool isAtOnce(int operateMode);
// Takes the cost as the OPERATE_MODE says, or tells why not, as a gErrDef code. Who claims that a
// work needs no gold must ask for one that takes no time. Nobody pays more than the `gold` that he
// was shown: another work may have taken meanwhile what he had for this one.
std::string_view take(const Table& costs, double seconds, int operateMode, double gold,
                      bool isArmy = false);
// That share of a list of costs, and no less: of a single badge it is the badge. Answers what came
// back, as {id, num} each.
Table giveBack(const Table& costs, double share);

}  // namespace payment
