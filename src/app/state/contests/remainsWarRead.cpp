#include "app/state/contests/remainsWarRead.h"

#include "app/common/language/i18n.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(remainsWarRead, getBuildName);
READER_OPERATION(remainsWarRead, getDanName);

namespace {
std::string nameOf(const std::string& key) { return i18n.has(key) ? i18n(key) : ""; }
}  // namespace

std::string remainsWarRead::getBuildName(const Value& id) {
  return nameOf("remains_build_name_" + id.text());
}

std::string remainsWarRead::getBuildMediumPic(const Value& id) {
  return "icon_remains_build_" + id.text() + ".png";
}

std::string remainsWarRead::getBuildMailIcon(const Value& id) {
  return "icon_remains_build_mail_" + id.text() + ".png";
}

std::string remainsWarRead::getDanName(const Value& segment) {
  return nameOf("remains_league_" + segment.text());
}
