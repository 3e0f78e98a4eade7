/*
 * Passes settings to and from the device's store, and converts what it reads to the kind that the
 * key names.
 */
#include "app/common/device/localSettingRead.h"

#include <cmath>

#include "engine/system/store.h"

Value localSettingRead::getItem(std::string_view key) {
  Value value = Store::device().get(key);
  // "volume~float" gives "float". Without a "~", `npos` + 1 wraps to 0 and the whole key is
  // compared.
  std::string_view kind = key.substr(key.rfind('~') + 1);
  if (kind == "string") return value.text();
  // Cuts towards zero: -2.7 reads as -2.
  if (kind == "integer") return std::trunc(value.num());
  if (kind == "float") return value.isNothing() ? value : Value(value.num());
  if (kind == "bool") return value.isTrue();
  if (kind == "table") return value.table();
  return value;
}

bool localSettingRead::setItem(std::string_view key, const Value& value) {
  return Store::device().set(key, value);
}
