// Gives the player a voucher. The realm gives none, because it doesn't sell anything yet that a
// voucher makes cheaper.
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
