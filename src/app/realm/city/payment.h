// Paying for work, and refunds for work that is cancelled.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace payment {

bool isAtOnce(int operateMode);
// Takes the cost according to the OPERATE_MODE. Returns a gErrDef code. OPERATE_MODE::FREE is only
// accepted for work that takes no time. The player never pays more than the `gold` shown, even if
// other work has meanwhile used up resources that gold would now have to replace.
std::string_view take(const Table& costs, double seconds, int operateMode, double gold,
                      bool isArmy = false);
// Refunds a share of each cost in the list, rounded up: work that has cost a single badge returns
// that badge. Returns the refunded goods, {id, num} each.
Table giveBack(const Table& costs, double share);

}  // namespace payment
