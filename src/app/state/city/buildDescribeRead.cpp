#include "app/state/city/buildDescribeRead.h"

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable builds("build");

// The text of a building, or the one that serves all.
std::string textOr(const char* prefix, const Value& bid, const char* common) {
  std::string key = prefix + bid.text();
  return i18n(i18n.has(key) ? key : std::string(common));
}

// Goods come by train in the second edition, in the first by ship.
bool isStation(const Value& bid) { return gzym() && bid.num() == BUILDID::HARBOR; }

std::optional<int> number(const Value& value) {
  return value.isNothing() ? std::nullopt : std::optional(value.integer());
}

}  // namespace

std::string buildDescribeRead::nameKey(const Value& bid) {
  return isStation(bid) ? "StationRES_text_01" : "buildDes_name_" + bid.text();
}

std::string buildDescribeRead::getName(const Value& bid) { return i18n(nameKey(bid)); }
std::string buildDescribeRead::getDes(const Value& bid) {
  return isStation(bid) ? i18n("ZYM_common_text_4910") : configText("buildDes_des_", bid);
}
std::string buildDescribeRead::getBrief(const Value& bid) { return getDes(bid); }

std::string buildDescribeRead::getWarDes(const Value& bid) {
  return textOr("buildDes_war_", bid, "buildDes_war");
}

std::optional<std::string> buildDescribeRead::getUpgradeDes(const Value& bid) {
  std::string key = "buildDes_upgrade_brief_" + bid.text();
  return i18n.has(key) ? std::optional(i18n(key)) : std::nullopt;
}

std::string buildDescribeRead::getIcon(const Value& bid, bool fromMemory) {
  return builds.has(bid) ? "icon_build_" + bid.text() + ".png" : std::string(gDefaultPNG::NONE);
}

std::optional<int> buildDescribeRead::getQueueType(const Value& bid) {
  return number(builds.value(bid, "queue"));
}

std::optional<int> zym_buildDescribeRead::getArmyUnlockedDequeType(const Value& bid) {
  return number(builds.value(bid, "dequeNotice"));
}
