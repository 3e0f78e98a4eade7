/*
 * Turns kinds and ranks into texts and icon names, and answers questions about technologies by
 * asking `technologyCtrl`, without keeping any state.
 */
#include "app/game/army/specialSoldiers/specialSoldierRules.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/player/specialSoldierDef.h"

std::string specialSoldierRules::kindName(int kind) {
  switch (kind) {
    case gSpecialSoldierType::infantry:
      return i18n("specialsoldier_text_02");
    case gSpecialSoldierType::cavalry:
      return i18n("specialsoldier_text_03");
    case gSpecialSoldierType::archer:
      return i18n("specialsoldier_text_04");
    default:
      return i18n("specialsoldier_text_05");
  }
}

// The zero is part of the fixed text, so the star has to be a single digit: 2 gives a name with
// `02`.
std::string specialSoldierRules::rankIcon(int star) {
  return "zym_icon_tzb_junxian0" + std::to_string(star) + ".png.png";
}

std::string specialSoldierRules::rankText(int star) {
  return std::to_string(star) + "/" + std::to_string(kTopRank);
}

Technology specialSoldierRules::technology(TechnologyId tid, const std::string& type) {
  return module<technologyCtrl>().getTechnoDataByID(tid, type).value_or(Technology());
}

// Asks about level 1, whatever level the technology has reached.
bool specialSoldierRules::isUnlocked(TechnologyId tid) {
  return module<technologyCtrl>().getTechnologyIsOpen(tid, 1);
}

// The first unmet condition decides. A technology without conditions passes, and costs aren't
// looked at, so callers check resources separately.
bool specialSoldierRules::isContentmented(const TechnologyDetails& details) {
  for (const Table& conditions : {details.build(), details.tech(), details.wartool()})
    for (const Value& condition : conditions.values())
      if (!condition["isContentmented"].isTrue()) return false;
  return true;
}
