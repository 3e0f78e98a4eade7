#include "app/state/items/resDesRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable resources("resource");

std::optional<std::string> treasure(const Value& resId, const char* prefix) {
  if (!resources.has(resId)) return {};
  return prefix + resId.text() + ".png";
}

}  // namespace

bool resDesRead::has(const Value& resId) { return resources.has(resId); }
std::string resDesRead::getName(const Value& resId) { return configText("res_name_", resId); }
std::string resDesRead::getDes(const Value& resId) { return configText("res_des_", resId); }
std::string resDesRead::getIcon(const Value& resId, bool forTip) {
  return (forTip ? "#" : "") + resId.text() + ".png";
}
std::string resDesRead::getSIcon(const Value& resId) { return resId.text() + "_s.png"; }
std::string resDesRead::getBIcon(const Value& resId) { return resId.text() + "_b.png"; }
int resDesRead::getQuality(const Value& resId) {
  return resources.value(resId, "quality").integer();
}
int resDesRead::getUnLockLevel(const Value& resId) {
  return resources.value(resId, "unlockLv").integer(1);
}
std::optional<std::string> resDesRead::getTreasureIcon(const Value& resId) {
  return treasure(resId, "treasure_");
}
std::optional<std::string> resDesRead::getTreasureIconZYM(const Value& resId) {
  return treasure(resId, "zym_treasure_");
}
