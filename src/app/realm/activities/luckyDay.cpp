// The lucky day's effects take turns, with ordinary days between them.

#include "app/constdef/activityDef.h"
#include "app/realm/base/rule.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

constexpr int kEffects = gLuckyDayActivityEffectType::TRAIN_SOLDIERS;  // they are counted from 1

const FeatureEntry<Clockwork> turns({[](double, double now) {
  const Table day = records("luckyDay");
  if (day["finishTime"].num() > now) return;
  module<luckyDayActivityCtrl>().setEffect(
      day["effectType"].num() ? 0 : day["lastEffect"].integer() % kEffects + 1);
}});

}  // namespace
