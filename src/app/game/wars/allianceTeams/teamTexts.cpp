/*
 * Turns army types and per mille values into display texts, with `percent` formatting the numbers
 * for both `addition` and `change`.
 */
#include "app/game/wars/allianceTeams/teamTexts.h"

#include <cstdio>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyDesRead.h"

namespace {

std::string percent(const char* format, double perMille) {
  char text[64];
  // Ten per mille are one percent, so 125 becomes 12.5 and is written as "+12.50".
  std::snprintf(text, sizeof text, format, perMille / 10);
  return leftToRight(VornDAddPercentSign(text));
}

}  // namespace

std::string teamTexts::army(int armyType) {
  const int* best = gHightLvArmyId.find(armyType);
  // A type without an entry gives an empty name.
  return best ? armyDesRead::getName(*best) : "";
}

std::vector<std::string> teamTexts::allArmies() {
  std::vector<std::string> names;
  for (int type = gArmyType::infantryDf; type <= gArmyType::siegeVehicles; ++type)
    names.push_back(army(type));
  return names;
}

std::string teamTexts::attribute(int armyType, int index) {
  const std::string key = armyDesRead::getAttrAdditionData(armyType, index)["des"].text();
  return i18n(key.empty() ? "undefine" : key);
}

std::string teamTexts::addition(const Value& perMille) { return percent("+%.2f", perMille.num()); }

std::string teamTexts::change(double perMille) {
  // Only a rise needs a plus in its format; a fall brings its own minus, so -5 gives "(-0.50%↓)".
  return "(" + percent(perMille > 0 ? "+%.2f" : "%.2f", perMille) + (perMille > 0 ? "↑)" : "↓)");
}
