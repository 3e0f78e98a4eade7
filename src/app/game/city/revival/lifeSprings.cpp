#include "app/game/city/revival/lifeSprings.h"

#include <cmath>

#include "app/common/language/valueTexts.h"
#include "app/state/base/constantRead.h"
#include "app/state/revival/lifeWaterCtrl.h"

std::string aidLimit() { return percentText(constantRead::getValueByKey("AID_LIMILT").num()); }

double deathRewards(bool ofListed) {
  double points = 0;
  for (const Table::Entry& kind : module<lifeWaterCtrl>().getTotalScore())
    if (!ofListed || kind.value["deadNum"].num() > 0) points += kind.value["score"].num();
  const double each = constantRead::getValueByKey("DEATHSCORE").num();
  return each > 0 ? std::floor(std::floor(points) / each) : 0;
}
