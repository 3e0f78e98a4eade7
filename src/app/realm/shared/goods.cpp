/*
 * Changes what the player owns by writing to the records in which each kind of thing is kept.
 * `gain` picks the store by id and also accepts negative counts, which is how `pay` takes goods
 * once it has checked that there are enough. Lists and the cost of jobs are built on these two, so
 * gold spent through them is reported in one place. Wounded soldiers take a separate path, which
 * splits them between the hospital and the fallen.
 */
#include "app/realm/shared/goods.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/safeResources.h"
#include "app/realm/shared/fallenSoldiers.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/workPrice.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordCurrencies.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

// Samples can only change what the player owns through this operation.
READER_OPERATION(playerGoods, gain);

namespace {

// Caps each cost at the present stock, because `pay` would otherwise refuse it outright. With a
// cost of 500 and a stock of 300, it takes 300.
void payWhatThereIs(const Table& costList) {
  for (const auto& [id, count] : pairsOf(costList))
    playerGoods::pay(id, std::min(count.num(), playerGoods::count(id)));
}

void addCurrency(int id, double count) {
  if (count == 0) return;
  const lordInfoCtrl& lord = module<lordInfoCtrl>();
  records("lordInfo")["base"].table().set(fieldOfCurrency(id),
                                          std::max(0.0, lord.currency(id) + count));
  push("MESSAGE_LORDINFO_UPDATE_BASE");
}

// Enough experience raises the lord's level.
void addExperience(double count) {
  constexpr double kOfLevel = 500;  // the next level costs this much times the present level
  LordBase lord = records("lordInfo")["base"];
  double exp = std::max(0.0, lord.exp() + count);
  // The body subtracts the cost of the present level before the loop header raises it. At level 2
  // with 900 experience, a gain of 700 makes 1600; 1000 is paid for level 3, and the remaining 600
  // is below the next cost of 1500. Level 0 costs as much as level 1, and a loss never lowers the
  // level.
  for (; exp >= kOfLevel * std::max(1, lord.leve()); lord.leve(lord.leve() + 1))
    exp -= kOfLevel * std::max(1, lord.leve());
  lord.exp(exp);
  push("MESSAGE_LORDINFO_UPDATE_BASE");
}

void addVipPoints(double points) {
  const vipCtrl& vip = module<vipCtrl>();
  // Read before the points are written, because the level is asked for again afterwards to see
  // whether the number of formations has changed.
  const int formations = vipLocalData::getArmyCompileCount(vip.getCurrentVipLv());
  records("vip").set("point", vip.getCurrentVipPoint() + points);
  if (vipLocalData::getArmyCompileCount(vip.getCurrentVipLv()) != formations)
    push("MESSAGE_ARMY_COMPILE_LIMIT_UPDATE");
  push("MESSAGE_LORDVALUE_VIP");
}

void addRes(int resId, double count) {
  if (count == 0) return;
  // A protected resource and its plain form share one stock under this id; `resId` differs from it
  // only if the resource came as protected.
  const int id = wholeResource(resId);
  Table city = records("city");
  const double stock = std::max(0.0, playerCity().getResCount(id) + count);
  city["stocks"].table().setById(id, stock);
  // Resources that came as protected stay protected, and are spent last.
  Table kept = city["protected"].table();
  const double gained = resId != id ? std::max(0.0, count) : 0;
  // Capping at the stock is what makes protected resources go last. With a stock of 100, 80 of it
  // protected, spending 50 leaves 50, all protected; the 20 unprotected went first.
  kept.setById(id, std::min(stock, kept.byId(id).num() + gained));
  if (count > 0) {
    const bool isToday = serviceFunctions::isSameDayByServerTimeZone(city["gainTime"].num());
    // The first gain of a new day starts an empty tally. Spending does not reduce it.
    Table gained = isToday ? city["gainedToday"].table() : Table();
    gained.setById(id, gained.byId(id).num() + count);
    city.set("gainedToday", gained);
    city.set("gainTime", serviceFunctions::systemTime());
  }
  push("MESSAGE_RESOURCE_UPDATE");
}

void addItem(int id, double count) {
  if (count == 0) return;
  backpackCtrl& bags = module<backpackCtrl>();
  Table items = records("backpack")["items"].table(),
        unseen = records("backpack")["newItems"].table();
  const double left = std::max(0.0, items.byId(id).num() + count);
  items.setById(id, left > 0 ? Value(left) : Value());
  // An item that is used up is no longer marked as new.
  const bool wasNew = unseen.byId(id).isTrue(), isNew = left > 0 && (wasNew || count > 0);
  unseen.setById(id, isNew ? Value(true) : Value());
  if (count > 0) bags.itemAdded(id, count);
  // The red points depend only on the mark, so another copy of an item already marked as new sends
  // none of these messages.
  if (isNew != wasNew) {
    const int kind = backpackltCtrl::getBackpackTypeEx(id);
    push("MESSAGE_BAG_RED_POINT_CHANGE");
    if (kind == gBackpackDef::BEAUTY) push("MESSAGE_UI_BEAUTY_VIEW_BAG_RED_POINT");
    if (kind == gBackpackDef::BEAUTY_SKILL) push("MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT");
  }
  bags.itemsChanged(Table::list({id}));
}

// Reports that the number of these soldiers at home or in the hospital has changed.
void tellSoldiers(ArmyId armyId) { push("MESSAGE_ARMY_TOOL_UPDATE", {{"soldiers", armyId}}); }

}  // namespace

// `counts` is passed by value but still refers to the caller's table, so the change is seen there.
void playerGoods::change(Table counts, ArmyId armyId, double by) {
  const double left = counts.byId(armyId).num() + by;
  counts.setById(armyId, left > 0 ? Value(left) : Value());
}

bool playerGoods::useFind() {
  // Only the first item with uses left is charged, so one monster never costs two uses.
  for (const Value& item : module<backpackCtrl>().getDropGainItemInfos().items.values()) {
    const double left = item["remainCount"].num();
    if (left <= 0) continue;
    ::records("backpack")["finds"].table().setById(item["id"], left - 1);
    push("MESSAGE_SERVER_DROP_GAIN_ITEM_USE");
    return true;
  }
  return false;
}

// Those without a bed are reported as fallen: with 100 beds, 90 of them taken, and 25 soldiers, 10
// are saved and 15 fall. A capacity that is not a number means room for everybody. `count` must
// not be negative, and the soldiers are not taken from the troops here.
double playerGoods::addWounded(ArmyId armyId, double count) {
  const armyCtrl& army = module<armyCtrl>();
  const Value beds = armyLogic::getHostpitalMaxCapacity().total;
  const double room = beds.isNumber() ? beds.num() - army.getTotalWoundedArmyCount() : count;
  const double saved = std::clamp(room, 0.0, count);
  tellFallen(armyId, count - saved);
  if (saved > 0) change(army.getWoundedArmy(), armyId, saved);
  tellSoldiers(armyId);
  return saved;
}

// The special ids are tested first, then soldiers and items; whatever none of these tests
// recognises is treated as a resource.
void playerGoods::gain(ThingId idValue, double count) {
  if (count == 0) return;
  int id = idValue.integer();
  if (id == gIDDef::EXP) return addExperience(count);
  if (lordInfoCtrl::isCurrency(id)) return addCurrency(id, count);
  if (id == gIDDef::VIP_POINT) return addVipPoints(count);
  if (id == gIDDef::ELITE_POINT)
    return ::records("army").set("elitePoint",
                                 std::max(0.0, module<armyCtrl>().getElitePoint() + count));
  Member own = module<realmWorld>().own();
  if (id == gIDDef::ALLIANCE_HONOR) {
    own.minfo().playerHonor(std::max(0.0, own.minfo().playerHonor() + count));
    return push("MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE");
  }
  if (id == gIDDef::ALLIANCE_SCORE) {
    auto alliance = module<realmWorld>().alliance(own.minfo().aid());
    // Without an alliance nothing is written, but the message is still sent.
    if (alliance) alliance->property().bonus(std::max(0.0, alliance->property().bonus() + count));
    return push("MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE");
  }
  if (id == gIDDef::ROSE_SEED) {
    Table gardens = ::records("roseGarden");
    if (own.minfo().aid()) gardens.set("seeds", gardens["seeds"].num() + count);
    return;
  }
  if (armyltCtrl::getArmyTypr(id)) {  // also elite soldiers, which isArmyID leaves out
    change(::records("army")[serviceFunctions::isTrapID(id) ? "traps" : "troops"].table(), id,
           count);
    if (count > 0) tellSoldiers(id);
    return;
  }
  if (backpackltCtrl::isItem(id)) return addItem(id, count);
  addRes(id, count);
}

bool playerGoods::pay(ThingId id, double amount) {
  // A negative amount is refused because negating it below would turn the payment into a gain.
  // Zero succeeds and changes nothing.
  if (amount < 0 || count(id) < amount) return false;
  gain(id, -amount);
  if (id.integer() == gIDDef::GOLD && amount > 0) tellDeed(PlayerDeed::Spend, amount);
  return true;
}

void playerGoods::gainList(const Table& list) {
  for (const auto& [id, count] : pairsOf(list)) gain(id, count.num());
}

bool playerGoods::payList(const Table& list) {
  // The whole list is checked before anything is taken, so a refusal leaves the goods untouched.
  if (!hasList(list)) return false;
  payWhatThereIs(list);
  return true;
}

std::string_view playerGoods::payWork(const Table& costList, double seconds, int operateMode,
                                      bool isArmy) {
  if (operateMode == OPERATE_MODE::FREE) return gErrDef::Err_None;
  if (operateMode == OPERATE_MODE::NORMAL)
    return payList(costList) ? gErrDef::Err_None : gErrDef::Err_RESOUCH_NOT_REACH;
  // The gold is priced and paid while the goods are still there. Taking them first would make more
  // of them seem missing, and would lose them if the gold did not suffice.
  if (!pay(gIDDef::GOLD, workPrice(costList, seconds, operateMode, isArmy)))
    return gErrDef::Err_GOLD_NOT_REACH;
  payWhatThereIs(costList);
  return gErrDef::Err_None;
}
