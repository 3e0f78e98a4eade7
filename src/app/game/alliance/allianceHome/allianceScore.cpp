/*
 * Rates alliances for the player and sorts them by that rating. Each of three properties is
 * reduced to a case number, which the configuration turns into points; the sort then uses their
 * sum.
 */
#include "app/game/alliance/allianceHome/allianceScore.h"

#include <algorithm>
#include <tuple>

#include "app/common/language/language.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/languageDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// The configuration lists the points for each property of an alliance by numbered cases. These
// functions return the number of the alliance's case.
int languageCase(const AllianceProperty& alliance) {
  // The order of the checks matters: if the default language is English, an English alliance is
  // case 1, not case 2.
  if (alliance.language() == gAllianceID(VornDGetDefaultLanguage())) return 1;
  if (alliance.language() == gLanguage::EN) return 2;
  return alliance.language() == gLanguage::ALL ? 3 : 4;
}

int applyCase(const AllianceProperty& alliance) {
  return alliance.recruitType() == gARecruit::private_ ? 1 : 2;
}

// Case 1 needs all of it: castle level, power and a free place. Reaching a requirement exactly is
// enough.
int sureCase(const Alliance& alliance) {
  AllianceProperty property = alliance.property();
  bool isGoodEnough = gGetCastleLv() >= property.joinLevel() &&
                      module<lordInfoCtrl>().getBaseInfo().totalFc() >= property.joinPower();
  bool isFull = alliance.getMemberCount() == property.limitCount();
  return isGoodEnough && !isFull ? 1 : 2;
}

}  // namespace

AllianceScore allianceScore(const Alliance& alliance) {
  using allianceDesRead::getMechanismScore;
  AllianceProperty property = alliance.property();
  return {getMechanismScore(gMechanismType::language, languageCase(property)),
          getMechanismScore(gMechanismType::apply, applyCase(property)),
          getMechanismScore(gMechanismType::sure, sureCase(alliance))};
}

void allianceListSort(List<Alliance>& alliances) {
  struct Ranked {
    std::tuple<double, double, double> place;  // alliances with the lowest values come first
    Alliance alliance;
  };
  // Places are computed once for each alliance, not anew in each comparison.
  std::vector<Ranked> ranked;
  for (const Alliance& alliance : alliances) {
    // Score and activity are negated so that high values sort first: 30 points become -30, ahead
    // of -20. The time of creation keeps its sign, so the older alliance wins a tie.
    ranked.push_back({{-allianceScore(alliance).total(), -alliance.activePoints(),
                       alliance.property().creatTime()},
                      alliance});
  }
  // Alliances equal in all three values keep their previous order.
  std::stable_sort(ranked.begin(), ranked.end(),
                   [](const Ranked& a, const Ranked& b) { return a.place < b.place; });
  alliances = {};
  for (const Ranked& entry : ranked) alliances.push(entry.alliance);
}
