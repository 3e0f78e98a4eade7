// Buffs of the city. They end by themselves; the player can also end the protection against scouts.
#include "app/realm/items/buffs.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/buffDef.h"
#include "app/realm/base/rule.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/recordWrites.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/world/peaceOfCity.h"

READER_OPERATION(cityBuffs, add);  // called by the screens' samples

namespace {

Table running() { return records("buffs")["city"].table(); }

// Moves the effect of buffs in older saved games to its present field. These games have it as `id`,
// and don't tell which item gave the buff.
void tellEffects(Table told) {
  for (const Table::Entry& e : told["city"].table()) {
    CityBuff::Property property = CityBuff(e.value).property();
    if (property.table.has("effect")) continue;
    property.effect(property.id());
    property.id(0);
  }
}
const FeatureEntry<RecordsBeginning> effects({"buffs", &tellEffects});

const Rule letScoutsIn(buffCtrl::closeAntiScoutBuff, []() -> Answer {
  if (!module<buffCtrl>().queryCityBuff(gBuffEffect::ANTI_SCOUT))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  running().setById(gBuffEffect::ANTI_SCOUT, {});
  return {"MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", gBuffEffect::ANTI_SCOUT}}};
});

// Reports buffs that have ended since `before`, and removes them in the next call. Until then,
// other code may still ask which buffs were active, for instance in battles that were fought while
// the player was away.
const FeatureEntry<Clockwork> ends({[](double before, double now) {
  for (const Table::Entry& e : running()) {
    const double end = CityBuff(e.value).finishTime();
    if (end > now) continue;
    if (end > before)
      push("MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", e.value["property"]["effect"]}});
    else
      running().set(e.key, {});
  }
}});

}  // namespace

void cityBuffs::endPeace() {
  running().setById(gBuffEffect::PEACE_SHIELD, {});
  push("MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", gBuffEffect::PEACE_SHIELD}});
  if (const double pause = peaceOfCity::getPause()) add(gBuffEffect::SHIELD_CD, pause, 0);
}

void cityBuffs::add(int effectId, double seconds, double value, int itemId) {
  const auto before = module<buffCtrl>().queryCityBuff(effectId);
  const double time = (before ? before->getRemainTime() : 0) + seconds;
  const Table property{{"id", itemId}, {"effect", effectId}, {"time", time}, {"value", value}};
  running().setById(effectId, Table{{"property", property},
                                    {"finishTime", serviceFunctions::systemTime() + time}});
  push("MESSAGE_MAINCITYVIEW_CITYBUFF_ADD", {{"id", effectId}});
}
