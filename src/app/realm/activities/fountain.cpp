// The wishing fountain, and the spells that its witch casts on other lords.

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "engine/system/digest.h"

namespace wishes {
void addFree(double count);
}  // namespace wishes
READER_OPERATION(wishes, addFree);  // called by the screens' samples

namespace {

constexpr int kWishCoin = 500301;
// Multiplies what a wish yields by `times`, with a chance of `chance` percent.
struct Luck {
  int times, chance;
};
constexpr Luck kLuck[] = {{TREASUREHUNT_CRITICAL_MAX, 3}, {5, 8}, {2, 30}};
constexpr int kDropChance = 15;
constexpr int kDrops[] = {200102, 300401, 100002};

const treviFountainCtrl& fountain() { return module<treviFountainCtrl>(); }

// What a wish yields is always read from the realm's file, even if a saved game has older amounts.
const FeatureEntry<RecordsBeginning> amounts(
    {"fountain", [](Table told) {
       const Value wells = realmFile::read("fountain")["wells"];
       if (wells.isTable() && !wells.table().hasSameContent(told["wells"].table()))
         told.set("wells", wells);
     }});

// How often the player has paid for each well today, by resource.
Table paidAt() {
  const Table last = records("fountain");
  return serviceFunctions::isSameDayByServerTimeZone(last["day"].num())
             ? last["paidAt"].table().copy()
             : Table();
}

void setToday(const treviFountainCtrl::Today& today) {
  records("fountain")
      .merge({{"day", serviceFunctions::systemTime()},
              {"free", today.free},
              {"ofCoins", std::min(today.ofCoins, today.free)},
              {"paid", today.paid},
              {"paidAt", paidAt()},
              {"wishes", today.wishes}});
  push("MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE");
}

int drawLuck() {
  double dice = Random::whole(1, 100);
  for (const Luck& luck : kLuck) {
    if (dice <= luck.chance) return luck.times;
    dice -= luck.chance;
  }
  return 1;
}

Answer sorry(std::string_view error, ResourceId resourceId) {
  return {"MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS", {{"err", error}, {"resourceType", resourceId}}};
}

// `price` is what the screen showed. The player never pays more, even if the last free wish has
// been used for another well since.
const Rule wish(treviFountainCtrl::multiple, [](ResourceId resourceId, double price) -> Answer {
  const Table well =
      fountain().getTreviFountainData()["multipleResource"].table().byId(resourceId).table();
  treviFountainCtrl::Today today = fountain().getToday();
  if (well.isEmpty()) return sorry(gErrDef::Err_ILLEGAL_PARAMS, resourceId);
  if (today.free > 0) {
    --today.free;
  } else {
    Table paid = paidAt();
    const double times = paid.byId(resourceId).num();
    if (times >= TREASUREHUNT_COST_GOLD_MAX)
      return sorry(gErrDef::Err_TREVIFOUNTAIN_CAST_GOLD_TIMES_LIMIT, resourceId);
    if (well["gold"].num() > price) return refusal(kHasChanged);
    if (!playerGoods::pay(gIDDef::GOLD, well["gold"].num()))
      return sorry(gErrDef::Err_GOLD_NOT_REACH, resourceId);
    ++today.paid;
    paid.setById(resourceId, times + 1);
    records("fountain").merge({{"day", serviceFunctions::systemTime()}, {"paidAt", paid}});
  }
  ++today.wishes;
  setToday(today);

  const int times = drawLuck();
  playerGoods::gain(resourceId, well["resTotal"].num() * times);
  Table drop;
  if (Random::whole(1, 100) <= kDropChance) {
    const int item = kDrops[int(Random::whole(0, double(std::size(kDrops) - 1)))];
    playerGoods::gain(item, 1);
    drop.push(Table{{"id", item}, {"num", 1}});
  }
  return {"MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS",
          {{"data", Table{{"must", times}, {"drop", drop}}}, {"resourceType", resourceId}}};
});

// When each of the witch's spells ends, by the id of the bewitched lord.
Table spells() { return records("fountain")["bewitched"].table().copy(); }
void setSpells(const Table& spells) {
  records("fountain").set("bewitched", spells);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
}

const Rule bewitch(treviFountainCtrl::sendWitchAttackCity, [](PlayerId uid) -> Answer {
  constexpr double kLasts = 3600;
  if (!module<realmWorld>().lord(uid)) return refusal(gErrDef::Err_UID_NOT_LEGAL);
  Table all = spells();
  all.setById(uid, serviceFunctions::systemTime() + kLasts);
  setSpells(all);
  return {};
});

const FeatureEntry<Clockwork> spellsEnd({[](double, double now) {
  Table left;
  bool hasEnded = false;
  for (const Table::Entry& spell : spells()) {
    if (spell.value.num() > now)
      left.set(spell.key, spell.value);
    else
      hasEnded = true;
  }
  if (hasEnded) setSpells(left);
}});

const FeatureEntry<ItemEffect> coin(
    {gItemEffectDef::EFFECT, [](ItemId itemId, double count, const Value&) -> std::string_view {
       if (itemId.num() != kWishCoin) return "item_no_use_here";
       wishes::addFree(count);
       return gErrDef::Err_None;
     }});

const FeatureEntry<Clockwork> newDay({[](double before, double now) {
  if (!serviceFunctions::isSameDayByServerTimeZone(before, now)) setToday(fountain().getToday());
}});

}  // namespace

void wishes::addFree(double count) {
  treviFountainCtrl::Today today = fountain().getToday();
  today.free = std::max(0.0, today.free + count);
  today.ofCoins = std::max(0.0, today.ofCoins + count);
  setToday(today);
}
