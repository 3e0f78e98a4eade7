// The alliance's shop, and the server's offers, from which officers stock it.

#include <optional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/newestFirst.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/system/digest.h"

namespace {

constexpr double kOfferTime = 86400;
constexpr int kLimit = 1;  // how many of a limited good can be bought a day

allianceStore& store() { return module<allianceStore>(); }
// Gives the record's own table, not a copy, so what callers set, push or remove changes the shop
// itself.
Table part(const char* name) { return records("allianceStore")[name].table(); }

// The result wraps the stocked entry itself, so setting its count changes the shop. Empty if the
// item isn't in stock.
std::optional<StoreGood> find(int itemID) {
  for (const StoreGood& good : store().getItemList())
    if (good.itemID() == itemID) return good;
  return {};
}

void removeFromStock(int itemID) {
  // Goes from the last entry to the first, so that a removal can't shift an entry that is still to
  // be visited.
  Table goods = store().getItemList().table;
  for (int i = goods.size(); i > 0; --i)
    if (StoreGood(goods[i]).itemID() == itemID) goods.remove(i);
}

// Entries go in newest first, so trimming from the end drops the oldest. `isSystem` marks goods
// that went back at the end of their offer rather than to a buyer.
void note(const char* log, const std::string& name, int itemID, double count, bool isSystem) {
  Table entry{
      {"time", serviceFunctions::systemTime()}, {"name", name}, {"id", itemID}, {"count", count}};
  if (isSystem) entry.set("system", true);
  Table entries = part(log);
  noteNewestFirst(entries, entry);
  while (entries.size() > gConstValue::ALLIANE_STORE_RECORD_MAXSIZE) entries.remove(entries.size());
}

// Puts goods into the shop. Those that cost the alliance nothing (`isFree`) aren't refunded when
// their offer ends.
void addToStock(int itemID, double count, const Value& offer, bool isFree = false) {
  Table stocked{{"itemID", itemID}, {"itemCount", count}};
  if (isFree) stocked.set("isFree", true);
  // The stock keeps its own copy of the end time, because renewOffers deletes the offer itself.
  // Without it, returnExpired could not tell when these goods end.
  if (offer["timeinfo"].isTable()) stocked.set("timeinfo", offer["timeinfo"].table().copy());
  store().getItemList().table.push(stocked);
}

void noteOwn(const char* log, int itemID, double count) {
  note(log, module<realmWorld>().own().uinfo().nickName(), itemID, count, false);
}

const Rule look(allianceStore::reqAllianceStoreData,
                [] { return Answer("MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS"); });

Answer list() {
  push("MESSAGE_ALLIACNE_STORE_REFRESH");
  return {"MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS"};
}

// Everything that can refuse the purchase comes before the goods change hands, and paying is the
// last of these, so a refusal costs nothing.
const Rule buy(allianceStore::reqAllianceStoreBuy, [](int itemID, double count) -> Answer {
  auto good = find(itemID);
  // An entry without a count stands for one piece. An item that isn't in stock counts as 0, so any
  // count of 1 or more is refused below, before `good` is dereferenced.
  const double stock = good ? good->itemCount().value_or(1) : 0;
  const auto limit = store().getLimitGoodLeftBuyCount(itemID);
  if (count < 1 || count > stock || (limit.isLimited && count > limit.count))
    return refusal(kHasChanged);
  if (!shopCtrl::isOfUse(itemID)) return refusal("second_builder_owned");
  if (!playerGoods::pay(gIDDef::ALLIANCE_HONOR,
                        allianceltCtrl::getPrice(itemID, gIDDef::ALLIANCE_HONOR) * count))
    return refusal("notice_0085");
  playerGoods::gain(itemID, count);
  // Buying 2 of 5 leaves 3. Buying all 5 leaves 0, and then the entry has to go, or the shop would
  // list a good that nobody can buy.
  good->itemCount(stock - count);
  if (stock == count) removeFromStock(itemID);
  // Counts down the player's own allowance: with a limit of 1, buying one leaves 0, and further
  // purchases are refused until renewLimits or a new offer of the item restores it.
  if (limit.isLimited) part("limits").setById(itemID, limit.count - count);
  noteOwn("storeLog", itemID, count);
  return list();
});

// Moves goods from the server's offers to the shop, paid with alliance score. The offer isn't used
// up by this; it stays until renewOffers finds that it has ended.
const Rule stock(allianceStore::reqAllianceItemShopBuy, [](int itemID, double count) -> Answer {
  if (!mayOwn(gAPermission::INPUT_ITEMS)) return notAllowed();
  const Value offer = store().getShopItemList().byId(itemID);
  if (count < 1 || !offer.isTable()) return refusal(kHasChanged);
  if (!playerGoods::pay(gIDDef::ALLIANCE_SCORE,
                        allianceltCtrl::getPrice(itemID, gIDDef::ALLIANCE_SCORE) * count))
    return refusal("common_text_273");
  // An item has one entry in the shop, so more of it raises the count: 3 in stock and 2 more make
  // 5.
  if (auto good = find(itemID)) {
    good->itemCount(good->itemCount().value_or(1) + count);
    // An empty value deletes the key. With paid goods in it, the entry is no longer free, and
    // returnExpired refunds what is left of it.
    good->table.set("isFree", {});
  } else {
    addToStock(itemID, count, offer);
  }
  noteOwn("shopLog", itemID, count);
  return list();
});

const Rule readLog(allianceStore::reqStoreRecord, [](int recordType) -> Answer {
  // Any type other than STORE gets the log of what was put into the shop. The answer carries a
  // deep copy, so its receiver can't alter the records.
  const bool isStore = recordType == gAllianceStoreRecordType::STORE;
  return {"MESSAGE_ALLIACNE_SHOP_LOG_BACK",
          {{"log", part(isStore ? "storeLog" : "shopLog").deepCopy()}}};
});

// ---- limited offers

bool hasEnded(const Value& offered, double now) {
  // Goods and offers without a time never end. An end time equal to `now` already counts as ended.
  return offered["timeinfo"].isTable() && offered["timeinfo"]["endtime"].num() <= now;
}

// Unsold goods are returned when their offer ends, for the score that they cost.
bool returnExpired(double now) {
  Table goods = store().getItemList().table;
  const auto alliance = module<allianceMgr>().getAlliance();
  const std::string name = alliance ? alliance->property().name() : "";
  bool isChanged = false;
  for (int i = goods.size(); i > 0; --i) {
    const StoreGood good = goods[i];
    if (!hasEnded(goods[i], now)) continue;
    // If 3 pieces are left at a price of 40, the refund is 120. Free goods disappear without one,
    // but are logged all the same.
    const double count = good.itemCount().value_or(1);
    if (!goods[i]["isFree"].isTrue())
      playerGoods::gain(gIDDef::ALLIANCE_SCORE,
                        allianceltCtrl::getPrice(good.itemID(), gIDDef::ALLIANCE_SCORE) * count);
    const ItIsStill then(goods[i]["timeinfo"]["endtime"].num());
    note("storeLog", name, good.itemID(), count, true);
    goods.remove(i);
    isChanged = true;
  }
  return isChanged;
}

// Replaces offers that have ended. Relocations are always on offer, because players who are too far
// from their alliance are sent to this shop for them.
bool renewOffers(double now) {
  Table offers = store().getShopItemList();
  int ended = 0;
  // Loops over a copy, because ended offers are deleted from the table on the way.
  for (const Table::Entry& e : offers.copy())
    if (hasEnded(e.value, now)) {
      offers.set(e.key, {});
      ++ended;
    }
  // Each ended offer is replaced by one new offer, so their number stays the same unless the
  // catalogue runs out.
  for (int i = 0; i < ended; ++i) {
    // Collected afresh in each round, so that the item chosen in the round before can't be drawn
    // again.
    std::vector<int> others;
    for (const StoreGood& item : List<StoreGood>(allianceltCtrl::getAllianceItemList()))
      if (!offers.byId(item.itemID()).isTable()) others.push_back(item.itemID());
    if (others.empty()) break;
    // A missing relocation takes the first free place, before anything is drawn. If the relocation
    // and one other offer end together, the first round brings the relocation back and the second
    // draws at random.
    const int itemID = offers.byId(gMoveToAllianceItem).isTable()
                           ? others[Random::whole(0, others.size() - 1)]
                           : gMoveToAllianceItem;
    // Offers are keyed by item id, which stockByOfficers reads back from the key. The new offer
    // lasts 86400 seconds, one day.
    offers.set(std::to_string(itemID), Table{{"timeinfo", Table{{"endtime", now + kOfferTime}}}});
    // A new offer may be bought again at once. Only items that already have a limit get it back,
    // so that unlimited goods don't become limited.
    if (part("limits").byId(itemID).isNumber()) part("limits").setById(itemID, kLimit);
  }
  return ended > 0;
}

bool renewLimits(double before, double now) {
  // Days change at midnight in the server's time zone. If several days have passed, one reset is
  // enough, because it sets the limits rather than adding to them.
  if (serviceFunctions::isSameDayByServerTimeZone(before, now)) return false;
  for (const Table::Entry& e : part("limits").copy()) part("limits").set(e.key, kLimit);
  return true;
}

// ---- officers

// From time to time, officers put all goods on offer into the shop. If the player isn't allowed to
// do that, officers also do it when the player joins and when the offers change. The alliance pays
// nothing for these goods, because other screens send the player to this shop for them, even if the
// alliance is poor.
bool stockByOfficers(double before, double now, bool areOffersNew) {
  constexpr double kPause = 6 * 3600, kCount = 10, kLimitedCount = 3;
  const auto alliance = module<allianceMgr>().getAlliance();
  if (!alliance) return false;
  const auto officer = anyOfficer();
  Table shop = records("allianceStore");
  const long long aid = alliance->property().aid();
  // The alliance id remembered from the last stocking shows whether the player has changed
  // alliance since.
  const bool isNew = shop["stockedFor"].num() != double(aid) || areOffersNew;
  const bool isAllowed = module<permissionCtrl>().hasPlayerPermission(gAPermission::INPUT_ITEMS);
  // A player who may stock the shop gets the officers' help only at the six-hour rounds; others
  // also get it at once when something is new. Without an officer nothing is remembered, so a
  // later call tries again.
  if (!officer || ((!isNew || isAllowed) && !timesBetween(before, now, kPause))) return false;
  shop.set("stockedFor", aid);
  bool isChanged = false;
  for (const Table::Entry& offer : store().getShopItemList()) {
    const int itemID = int(parseNumber(offer.key.text()).value_or(0));
    // What is still in stock isn't topped up. Officers bring an item again only after it has sold
    // out or been returned.
    if (find(itemID)) continue;
    const double count = offer.value["timeinfo"].isTable() ? kLimitedCount : kCount;
    addToStock(itemID, count, offer.value, true);
    note("shopLog", officer->uinfo().nickName(), itemID, count, false);
    isChanged = true;
  }
  return isChanged;
}

const FeatureEntry<Clockwork> offers({[](double before, double now) {
  // The order matters. Ended goods leave first, or stockByOfficers would find the old entry and
  // skip the item; offers are renewed before officers stock from them. Each step has its own
  // variable, because calling them inside the `||` below would skip the later ones after the first
  // true result.
  const bool isStockChanged = returnExpired(now), areOffersNew = renewOffers(now),
             areLimitsNew = renewLimits(before, now),
             isStocked = stockByOfficers(before, now, areOffersNew);
  if (isStockChanged || areOffersNew || areLimitsNew || isStocked)
    push("MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS");
}});

// A new alliance has bought nothing. The player's own purchase limits stay.
const FeatureEntry<AllianceChange> goodsChange({.founded = [] { part("goods").clear(); },
                                                .getOwned = [] { return part("goods"); },
                                                .topic = "storeGoods"});
const FeatureEntry<AllianceChange> salesChange({.founded = [] { part("storeLog").clear(); },
                                                .getOwned = [] { return part("storeLog"); },
                                                .topic = "storeLog"});
const FeatureEntry<AllianceChange> stocksChange({.founded = [] { part("shopLog").clear(); },
                                                 .getOwned = [] { return part("shopLog"); },
                                                 .topic = "shopLog"});

}  // namespace
