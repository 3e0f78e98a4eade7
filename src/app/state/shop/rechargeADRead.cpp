/*
 * Tells which advert a screen carries, and hands that lookup to the core hooks.
 */
#include "app/state/shop/rechargeADRead.h"

#include "app/common/device/coreHooks.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable adverts("screenAdvert");

// The value itself is unused: initialising it is what installs the hook.
[[maybe_unused]] const bool isSet = [] {
  coreHooks().screenAdvert = rechargeADRead::isADOpen;
  return true;
}();

}  // namespace

Table rechargeADRead::isADOpen(std::string_view screenName) {
  Table row = adverts.rows()[screenName].table();
  return {{"ADType", row.has("ADType") ? row["ADType"] : Value(false)},
          {"menuID", row["menuID"].integer()}};
}
