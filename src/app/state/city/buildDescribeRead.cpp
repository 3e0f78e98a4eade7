#include "app/state/city/buildDescribeRead.h"

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable builds("build");

// The text of a building, or the common one if it has none of its own.
std::string textOr(const char* prefix, BuildingId bid, const char* common) {
  std::string key = prefix + bid.text();
  return i18n(i18n.has(key) ? key : std::string(common));
}

// The harbour of the first edition is a railway station in the second.
bool isStation(BuildingId bid) { return gzym() && bid.num() == BUILDID::HARBOR; }

std::optional<int> number(const Value& value) {
  return value.isNothing() ? std::nullopt : std::optional(value.integer());
}

}  // namespace

std::string buildDescribeRead::nameKey(BuildingId bid) {
  return isStation(bid) ? "StationRES_text_01" : "buildDes_name_" + bid.text();
}

std::string buildDescribeRead::getName(BuildingId bid) { return i18n(nameKey(bid)); }
std::string buildDescribeRead::getDes(BuildingId bid) {
  return isStation(bid) ? i18n("ZYM_common_text_4910") : configText("buildDes_des_", bid);
}
std::string buildDescribeRead::getBrief(BuildingId bid) { return getDes(bid); }

std::string buildDescribeRead::getWarDes(BuildingId bid) {
  return textOr("buildDes_war_", bid, "buildDes_war");
}

std::optional<std::string> buildDescribeRead::getUpgradeDes(BuildingId bid) {
  std::string key = "buildDes_upgrade_brief_" + bid.text();
  return i18n.has(key) ? std::optional(i18n(key)) : std::nullopt;
}

std::string buildDescribeRead::getIcon(BuildingId bid, bool fromMemory) {
  return builds.has(bid) ? "icon_build_" + bid.text() + ".png" : std::string(gDefaultPNG::NONE);
}

std::optional<int> buildDescribeRead::getQueueType(BuildingId bid) {
  return number(builds.value(bid, "queue"));
}

std::optional<int> zym_buildDescribeRead::getArmyUnlockedDequeType(BuildingId bid) {
  return number(builds.value(bid, "dequeNotice"));
}
