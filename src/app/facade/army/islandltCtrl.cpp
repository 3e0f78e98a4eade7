/*
 * Builds text keys and picture names from ids, and turns rows of npcHero into hero records through
 * VornDGetNPCHeroInfoForDetail.
 */
#include "app/facade/army/islandltCtrl.h"

#include "app/common/language/i18n.h"
#include "app/facade/army/heroRecords.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(islandltCtrl, getChapterName);
READER_OPERATION(islandltCtrl, getNameBySetId);

namespace {

const ConfigTable heroes("npcHero");

// Checks the key first, so an id without a text gives an empty name.
std::string nameOf(const std::string& key) { return i18n.has(key) ? i18n(key) : ""; }

}  // namespace

std::string islandltCtrl::getChapterName(ObjId objId) {
  return nameOf("island_chapter_" + objId.text());
}

std::string islandltCtrl::getNameBySetId(const Value& setId) {
  return nameOf("island_set_" + setId.text());
}

std::string islandltCtrl::getImgNameBySetId(const Value& setId) {
  return "icon_island_set_" + setId.text() + ".png";
}

Table islandltCtrl::makeHeroWithCfgId(const Value& infoId) {
  // The check comes before row(), so an unknown id gives an empty table without a look-up.
  return heroes.has(infoId) ? VornDGetNPCHeroInfoForDetail(heroes.row(infoId).copy()) : Table();
}
