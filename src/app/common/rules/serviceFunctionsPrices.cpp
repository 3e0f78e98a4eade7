#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"

// Keeps the compiler from fusing operations. Prices are rounded up, so the slightest difference
// between two processors could change a price.
#pragma STDC FP_CONTRACT OFF

namespace {

double resourceFactor(int id) {
  switch (id) {
    case gIDDef::IRON:
      return 6;
    case gIDDef::MITHRIL:
      return 25;
    case gIDDef::CRYSTAL:
      return 100;
    default:
      return 1;
  }
}

// The price factor, which falls as the amount grows, but not below `least`.
double discount(double amount, double half, double least) {
  return std::max(1 - amount / (amount + half), least);
}

}  // namespace

double serviceFunctions::resConvertToGold(ResourceId resid, double rescount) {
  if (!(rescount > 0)) return 0;
  double factor = discount(rescount, 610000, 0.55);
  return std::ceil(rescount / 250 * factor * resourceFactor(resid.integer()) + 1);
}

double serviceFunctions::timeConvertToGold(double time, bool isArmy, bool isAllianceTech,
                                           bool isMaterialFactory) {
  if (!(time > 0)) return 0;
  double gold = std::max(1.0, std::ceil(time / 22 * discount(time, 1750000, 0.67)));
  if (isAllianceTech) {
    gold = std::max(1.0, std::ceil(gold * 0.25));
  } else if (isMaterialFactory) {
    gold = refineryTimeCovertToGold(time);
  }
  if (isMaterialFactory || isArmy) return gold;
  double most = time / 3600 * 150;  // 150 gold an hour
  return most < gold ? std::ceil(most) : gold;
}

double serviceFunctions::refineryTimeCovertToGold(Time mTime) {
  if (!mTime) return 0;
  double minutes = std::ceil(*mTime / 60);
  return std::ceil(minutes / 2);
}
