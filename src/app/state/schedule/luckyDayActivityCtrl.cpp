/*
 * Keeps the present day's effect in the `luckyDay` record, and lowers costs while that effect
 * lasts. An effect type of 0 stands for an ordinary day. Both `setEffect` and `follow` start a day
 * through `begin`, which writes the type and the end together. The cost functions only read the
 * record.
 */
#include "app/state/schedule/luckyDayActivityCtrl.h"

#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/countdown.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/records.h"
#include "app/state/schedule/midnight.h"

PLAYER_MODULE(luckyDayActivityCtrl);

namespace {

constexpr double kLuckySeconds = 86400, kOrdinarySeconds = 2 * 86400;

}  // namespace

luckyDayActivityCtrl::luckyDayActivityCtrl() : day_(records("luckyDay")) {}
luckyDayActivityCtrl::~luckyDayActivityCtrl() = default;

// A day whose time has run out counts as ordinary, even before `follow` has moved on to the next
// one.
int luckyDayActivityCtrl::getCurEffectType() const {
  return getCurEffectLeftTime() > 0 ? day_["effectType"].integer() : 0;
}

double luckyDayActivityCtrl::getCurEffectLeftTime() const {
  return day_["effectType"].num() ? Countdown(day_).getRemainTime() : 0;
}

// Items keep their full price, as do costs of another effect type. Fractions are rounded up: 101
// at a discount of 20 percent is 80.8, so the player pays 81.
double luckyDayActivityCtrl::getResultCost(ResourceId resid, double amount, int effectType) const {
  const bool isItem = serviceFunctions::getIDType(resid.integer()) == gIDType::ITEM;
  if (effectType != getCurEffectType() || isItem) return amount;
  return std::ceil(amount * (100 - getDiscount()) / 100);
}

Table luckyDayActivityCtrl::getResultCosts(const Table& costList, int effectType) const {
  Table costs;
  for (const auto& [id, count] : pairsOf(costList)) {
    costs.push(id);
    costs.push(getResultCost(id, count.num(), effectType));
  }
  return costs;
}

void luckyDayActivityCtrl::setEffect(int effectType) {
  begin(effectType, serviceFunctions::systemTime());
  announce("MESSAGE_SERVER_LUCKY_DAY_UPDATE");
}

// An ordinary day leaves `lastEffect` alone, because `follow` needs it afterwards to choose the
// next effect. The end is moved to the nearest midnight, so a day set by hand at noon or later
// lasts longer than its nominal length.
void luckyDayActivityCtrl::begin(int effectType, double time) {
  day_.set("effectType", effectType);
  day_.set("finishTime", nearestMidnight(time + (effectType ? kLuckySeconds : kOrdinarySeconds)));
  if (effectType) day_.set("lastEffect", effectType);
}

void luckyDayActivityCtrl::follow(double now) {
  // The effects are numbered from 1, and this is the last.
  constexpr int kEffects = gLuckyDayActivityEffectType::TRAIN_SOLDIERS;
  bool hasChanged = false;
  // Several days may have passed since the last call, so each one is begun in turn, from
  // `passed.time()` and not from `now`. After an effect comes an ordinary day; after that, the
  // effect following `lastEffect`. The remainder wraps round: after the last effect, kEffects %
  // kEffects + 1 is 1 again. The message goes out once, after the last step.
  for (PassedEnds passed(now); passed.take(day_["finishTime"].num()); hasChanged = true)
    begin(day_["effectType"].num() ? 0 : day_["lastEffect"].integer() % kEffects + 1,
          passed.time());
  if (hasChanged) announce("MESSAGE_SERVER_LUCKY_DAY_UPDATE");
}
