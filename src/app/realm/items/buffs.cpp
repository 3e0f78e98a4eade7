// Buffs of the city: they end by themselves, and one at the player's word.

#include "app/constdef/player/buffDef.h"
#include "app/realm/base/rule.h"
#include "app/state/items/buffCtrl.h"

namespace {

Table running() { return records("buffs")["city"].table(); }

const Rule letScoutsIn("buffCtrl.closeAntiScoutBuff", []() -> Answer {
  if (!module<buffCtrl>().queryCityBuff(gBuffEffect::ANTI_SCOUT))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  running().setById(gBuffEffect::ANTI_SCOUT, {});
  return {"MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", gBuffEffect::ANTI_SCOUT}}};
});

const FeatureEntry<Clockwork> ends({[](double, double now) {
  for (const Table::Entry& e : running()) {
    if (CityBuff(e.value).finishTime() > now) continue;
    push("MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", e.value["property"]["id"]}});
    running().set(e.key, {});
  }
}});

}  // namespace
