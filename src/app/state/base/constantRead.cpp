#include "app/state/base/constantRead.h"

#include "app/constdef/serverConstant.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable constants("constant");

// Lets the definitions in `constdef` look up constants without including this file.
[[maybe_unused]] const bool isSet = [] {
  serverConstant = [](std::string_view key) { return constantRead::getValueByKey(key).text(); };
  return true;
}();

}  // namespace

Table constantRead::getValue() { return constants.rows(); }
Value constantRead::getValueByKey(std::string_view key) { return constants.rows()[key]["value"]; }
