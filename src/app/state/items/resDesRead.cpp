#include "app/state/items/resDesRead.h"

#include "app/constdef/safeResources.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable resources("resource");

std::optional<std::string> treasure(ResourceId resId, const char* prefix) {
  if (!resources.has(resId)) return {};
  return prefix + resId.text() + ".png";
}

}  // namespace

bool resDesRead::has(ResourceId resId) { return resources.has(resId); }
std::string resDesRead::getName(ResourceId resId) { return configText("res_name_", resId); }
std::string resDesRead::getDes(ResourceId resId) { return configText("res_des_", resId); }
std::string resDesRead::getIcon(ResourceId resId, bool forTip) {
  return (forTip ? "#" : "") + resId.text() + ".png";
}
std::string resDesRead::getSIcon(ResourceId resId) { return resId.text() + "_s.png"; }
std::string resDesRead::getBIcon(ResourceId resId) { return resId.text() + "_b.png"; }
int resDesRead::getQuality(ResourceId resId) { return resources.value(resId, "quality").integer(); }
int resDesRead::getUnLockLevel(ResourceId resId) {
  return resources.value(wholeResource(resId.integer()), "unlockLv").integer(1);
}
std::optional<std::string> resDesRead::getTreasureIcon(ResourceId resId) {
  return treasure(resId, "treasure_");
}
std::optional<std::string> resDesRead::getTreasureIconZYM(ResourceId resId) {
  return treasure(resId, "zym_treasure_");
}
