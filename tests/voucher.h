// A voucher of the player's. The realm gives none, as nothing is sold yet that one makes cheaper.
#pragma once

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"

inline constexpr int kVoucher = 820101, kVoucherNumber = 9001;

inline void giveVoucher() {
  records("backpack")["dynamicItems"].table().push(
      Table{{"id", kVoucher},
            {"nDynamicId", kVoucherNumber},
            {"invalidTime", serviceFunctions::systemTime() + 53 * 3600}});
}
