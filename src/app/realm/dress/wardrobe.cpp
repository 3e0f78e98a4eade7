// Looks: wearing them, owning them for a time or for ever, and collecting them.
#include "app/realm/dress/wardrobe.h"

#include <algorithm>
#include <limits>
#include <string>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"

namespace {

constexpr MessageName kChange = "MESSAGE_ITEM_CASTLE_DRESS_CHANGE";

Table part(Key name) { return records("dresses")[name].table(); }

// The edition `kest` has no screen to choose scenes and effects, so a player who uses such an item
// also wears the look.
bool isWornAtOnce(std::string_view type) {
  return !gzym() && (type == gDressType::SCENE || type == gDressType::CASTLE_EFFECT);
}

// Turns the looks of that gDressType that the player owns for ever back into items. Only these let
// the player wear such a look again after another one.
void returnToBag(const std::string& type) {
  for (DressRecord look : module<dressCtrl>().getWardrobeOf(type).values()) {
    if (!look.forever() || dressltCtrl::isClassic(look.dressID())) continue;
    playerGoods::gain(backpackltCtrl::getDressItemID(look.dressID()), 1);
    part("owned").setById(look.dressID(), {});
  }
}

// Gives the player the item's look or, if they already own it for ever, gold instead.
std::string_view useItem(ItemId itemId, double count, const Value&) {
  const Value dress = backpackltCtrl::getResult(itemId);
  const std::string type = dressltCtrl::getDressType(dress);
  if (type.empty()) return gErrDef::Err_ILLEGAL_PARAMS;
  if (module<dressCtrl>().ownsForEver(dress)) {
    const double lifetime = dressltCtrl::getDressLifetime(dress).value_or(0);
    playerGoods::gain(gIDDef::GOLD, dressltCtrl::getDressGold(type, lifetime) * count);
  } else {
    if (isWornAtOnce(type) && dressltCtrl::isForever(dress)) returnToBag(type);
    wardrobe::gain(dress.integer(), count, isWornAtOnce(type));
  }
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> dressItem({gItemEffectDef::DRESS, &useItem});

// The looks that may come back when a look that lasts only for a time has ended, by gDressType.
// "before" has the last look that is the player's for ever; "beforeTimed" lists the looks worn
// since then that also last only for a time.
Table replaced(Key name) {
  Table dresses = records("dresses");
  if (!dresses[name].isTable()) dresses.set(name, Table());
  return dresses[name].table();
}

void takeOff(DressId dressId) {
  for (Table looks : {part("worn"), replaced("before"), replaced("beforeTimed")})
    looks.setById(dressltCtrl::getDressType(dressId), {});
}

// Returns the owned dress with the same look that lasts longest; nothing if there is none.
Value longestAlike(DressId dressId) {
  Value longest;
  double most = 0;
  for (const Table::Entry& e : part("owned")) {
    const Value id = parseNumber(e.key.text());
    if (dressltCtrl::skinOf(id) != dressltCtrl::skinOf(dressId)) continue;
    const double end = e.value.num();
    const double lasts = end > 0 ? end : std::numeric_limits<double>::infinity();
    if (lasts <= most) continue;
    most = lasts;
    longest = id;
  }
  return longest;
}

// The looks in "beforeTimed" of that gDressType. Older saved games store only the last one, not a
// list.
Table timedBefore(const std::string& type) {
  const Value looks = replaced("beforeTimed").byId(type);
  if (looks.isNothing()) return {};
  return looks.isTable() ? looks.table().copy() : Table::list({looks});
}

// Of the looks that the player wore one after another, the one that lasts longest comes back.
Value longestBefore(const std::string& type) {
  const dressCtrl& dresses = module<dressCtrl>();
  Value longest;
  for (const Value& look : timedBefore(type).values())
    if (const Value one = longestAlike(look); dresses.lastsFor(one) > dresses.lastsFor(longest))
      longest = one;
  return longest;
}

void putOn(DressId dressId) {
  const std::string type = dressltCtrl::getDressType(dressId);
  const Value last = part("worn").byId(type);
  const bool isForever = dressltCtrl::isForever(last);
  if (isForever) replaced("before").setById(type, last);
  Table timed = isForever ? Table() : timedBefore(type);
  if (!isForever && std::ranges::find(timed.values(), last) == timed.values().end())
    timed.push(last);
  replaced("beforeTimed").setById(type, timed);
  part("worn").setById(type, dressId);
}

void wearLongest(DressId dressId) {
  const Value longest = longestAlike(dressId);
  longest.isNothing() ? part("worn").setById(dressltCtrl::getDressType(dressId), {})
                      : putOn(longest);
}

const FeatureEntry<Clockwork> ends({[](double, double now) {
  std::vector<Key> ended;
  for (const Table::Entry& e : part("owned")) {
    if (e.value.num() <= 0 || e.value.num() > now) continue;
    ended.push_back(e.key);
    records("dresses").set("lastEnd", std::max(records("dresses")["lastEnd"].num(), e.value.num()));
  }
  for (Key key : ended) {
    const Value id(key);
    part("owned").setById(id, {});
    if (!module<dressCtrl>().isCurrentSetting(id)) continue;
    const std::string type = dressltCtrl::getDressType(id);
    wearLongest(id);
    if (!part("worn").byId(type).isNothing()) continue;
    const Value timed = longestBefore(type);
    part("worn").setById(type, timed.isNothing() ? replaced("before").byId(type) : timed);
  }
  if (!ended.empty()) push(kChange);
}});

const Rule wear(dressCtrl::selectDress, [](DressId dressId) -> Answer {
  if (!module<dressCtrl>().ownDress(dressId)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  dressltCtrl::isClassic(dressId) ? takeOff(dressId) : putOn(dressId);
  return {kChange};
});

const Rule wearClassic(dressCtrl::restoreAchiDress, [](DressId dressId) {
  takeOff(dressId);
  return Answer(kChange);
});

const Rule claim(dressCtrl::receiveAward, [](const Value& num) -> Answer {
  for (const Value& reward : dressltCtrl::getHaveCastleBuff().values()) {
    if (reward["num"].num() != num.num()) continue;
    if (module<dressCtrl>().castlesForEver() < num.num())
      return refusal(gErrDef::Err_CONDITION_NOT_REACH);
    if (part("claimed").byId(num).isTrue()) return refusal(gErrDef::Err_HAVE_GETRWD);
    part("claimed").setById(num, true);
    playerGoods::gainList(reward["rewards"].table());
    return {"MESSAGE_CASTLE_REWARD"};
  }
  return refusal(gErrDef::Err_ILLEGAL_PARAMS);
});

}  // namespace

void wardrobe::gain(int dressId, double count, bool andWear) {
  const double lifetime = dressltCtrl::getDressLifetime(dressId).value_or(0);
  // Additional time begins when the time that the player already has is over.
  double from = serviceFunctions::systemTime();
  for (const Value& id : dressltCtrl::getSameDressList(dressId).values()) {
    from = std::max(from, part("owned").byId(id).num());
    if (lifetime == 0) part("owned").setById(id, {});  // owning it for ever replaces the days left
  }
  part("owned").setById(dressId, lifetime == 0 ? 0 : from + lifetime * count);
  const Value worn = module<dressCtrl>().getCurDressID(dressltCtrl::getDressType(dressId));
  if (andWear || dressltCtrl::skinOf(worn) == dressltCtrl::skinOf(dressId)) wearLongest(dressId);
  push(kChange);
}
