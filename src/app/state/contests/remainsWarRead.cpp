/*
 * Turns the id of a building or a league into a text or a picture name by adding the number to a
 * fixed prefix. Texts come back empty when no entry has the key, whereas picture names are put
 * together unchecked.
 */
#include "app/state/contests/remainsWarRead.h"

#include "app/common/language/i18n.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(remainsWarRead, getBuildName);
READER_OPERATION(remainsWarRead, getDanName);

namespace {
std::string nameOf(const std::string& key) { return i18n.has(key) ? i18n(key) : ""; }
}  // namespace

std::string remainsWarRead::getBuildName(int id) {
  return nameOf("remains_build_name_" + std::to_string(id));
}

std::string remainsWarRead::getBuildMediumPic(int id) {
  return "icon_remains_build_" + std::to_string(id) + ".png";
}

std::string remainsWarRead::getBuildMailIcon(int id) {
  return "icon_remains_build_mail_" + std::to_string(id) + ".png";
}

std::string remainsWarRead::getDanName(int segment) {
  return nameOf("remains_league_" + std::to_string(segment));
}
