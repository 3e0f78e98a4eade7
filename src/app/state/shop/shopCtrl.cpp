/*
 * Builds what the item shop and the dress shop show, and sends purchases. Each list starts from
 * the configuration and is overlaid with the "shop" record, which holds changed offers, read
 * times, dress sales and the cart. Items pass through offerOf, dresses through getDressShopList,
 * and the cart is filtered from the latter. Purchases of dresses send the total price and the
 * durations along with the order.
 */
#include "app/state/shop/shopCtrl.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/dressShopltCtrl.h"

PLAYER_MODULE(shopCtrl);

namespace {

const ConfigTable dresses("dressShop");

Table part(Key name) { return records("shop")[name].table(); }

}  // namespace

// ---- items

bool shopCtrl::isOfUse(ItemId itemId) {
  // An item that adds a build queue is useless once the VIP level already provides the second one;
  // all other items are of use.
  return backpackltCtrl::getResultType(itemId) != gItemEffectDef::ADD_BUILD_QUEUE ||
         !playerCity().isVipSecondBuildQueueAvailable();
}

// A shop entry with the server's present changes applied; nothing if it isn't sold any more.
static std::optional<ShopItem> offerOf(ShopItemId shopItemID) {
  auto item = shopltCtrl::getShopItem(shopItemID);
  // The merge must come before the checks below, so that they judge the entry with its present
  // changes.
  if (item) item->table.merge(part("offers").byId(shopItemID).table());
  const bool isSold = item && shopltCtrl::isShopItemValid(*item) && shopCtrl::isOfUse(item->id());
  return isSold ? item : std::nullopt;
}

Table shopCtrl::getShopItemList() const {
  // The four lists exist from the start, so they are present even when empty.
  Table lists{{"hot", Table()}, {"battle", Table()}, {"resource", Table()}, {"other", Table()}};
  for (const Value& id : shopltCtrl::ids().values()) {
    const auto item = offerOf(id);
    if (!item) continue;
    Value list = lists[item->list()];
    // An entry that names none of these lists is skipped here, but can still appear under "hot".
    if (list.isTable()) list.table().push(*item);
    // A hot item is shown in two lists, so this one gets a copy of its own.
    if (item->hot()) lists["hot"].table().push(item->table.copy());
  }
  return lists;
}

std::optional<ShopItem> shopCtrl::getShopItemByItemID(ItemId itemId) const {
  for (const Value& id : shopltCtrl::ids().values()) {
    // Comparing the ids first avoids building an offer for each entry of the shop.
    if (shopltCtrl::getResultID(id) != itemId.num()) continue;
    const auto item = offerOf(id);
    // An item can have several entries. Those on the discount list are passed over, and the first
    // other one that is sold wins.
    if (item && item->list() != shopltCtrl::kDiscountList) return item;
  }
  return {};
}

std::optional<Table> shopCtrl::getLimitDataByID(ShopItemId shopItemID) const {
  auto item = shopltCtrl::getShopItem(shopItemID);
  if (!item || !item->limit()) return {};
  // With a limit of 5, 2 purchases leave 3. With 7 purchases the result is 0, not -2.
  double left =
      std::max(0.0, item->limitNum() - module<dailyLimitShopItemMgr>().getBuyCount(shopItemID));
  return Table{{"cur", left}, {"max", item->limitNum()}};
}

Table shopCtrl::checkHotNew(const Table& hotList) const {
  Table types;
  for (const Value& good : hotList.values()) {
    Value type = good["type"];
    // A good is new if it appeared after the player last looked at its type: newTime 200 is new
    // against a read time of 150, but not against 200.
    bool isNew = good["newTime"].num() > part("readTimes").byId(type).num();
    // Several new goods of one type add that type only once.
    if (isNew && !VornDisInList(type, types)) types.push(type);
  }
  return types;
}

Table shopCtrl::getRedPoint(const Table& lists) const {
  Table flags;
  for (const char* list : {"hot", "battle", "resource", "gain", "other"})
    flags.set(list, !checkHotNew(lists[list].table()).isEmpty());
  return flags;
}

void shopCtrl::updateLastReadTime(const Table& record) { lookAt(record["typeList"].table()); }

// ---- dresses

std::optional<shopCtrl::DressSale> shopCtrl::dressSale(ShopItemId shopItemID) const {
  const Value sale = part("dressSales").byId(shopItemID);
  const double seconds = sale["endTime"].num() - serviceFunctions::systemTime();
  // The record can outlast its sale, so the time is checked too. With an endTime of 1000, the sale
  // has 60 seconds left at 940 and is over at 1000.
  if (!sale.isTable() || seconds <= 0) return {};
  return DressSale{sale["gold"].num(), seconds};
}

shopCtrl::DressShop shopCtrl::getDressShopList() const {
  DressShop shop;
  for (const Table::Entry& e : dresses.rows()) {
    const Value id = e.value["dressId"];
    DressRecord record = Table{{"dressID", id}};
    // The row's key is the shop item id. It must be set before the cart and sale lookups below,
    // which read it from the record.
    record.shopItemID(int(*parseNumber(e.key.text())));
    record.gold(e.value["price"].num());
    record.isOwn(module<dressCtrl>().ownDress(id));
    record.inCart(part("cart").byId(record.table["shopItemID"]).isTrue());
    if (auto sale = dressSale(record.table["shopItemID"])) {
      record.saleGold(sale->gold);
      record.saleTime(sale->seconds);
    }
    // A dress whose type is not a number goes into category 0.
    const int category = int(parseNumber(dressltCtrl::getDressType(id)).value_or(0));
    // Both tables of a category are created together, so the code below can use either one.
    if (!shop.lists.has(category)) {
      shop.lists.set(category, Table());
      shop.looks.set(category, Table());
    }
    // `lists` takes only dresses in sale, while `looks` takes all configured ones.
    if (dressShopltCtrl::inSale(record.table["shopItemID"]))
      shop.lists[category].table().push(record);
    // Of the dresses with the same skin, the last one replaces the others here, because it lasts
    // longest.
    shop.looks[category].table().set(dressltCtrl::skinOf(id), record);
  }
  return shop;
}

Value shopCtrl::getShopId(DressId dressId) const { return dressShopltCtrl::getShopId(dressId); }
Value shopCtrl::getShopOriginal(DressId dressId) const {
  const Value entry = getShopId(dressId);
  // There is an original price only while a sale runs; otherwise the result is nothing.
  return dressSale(entry) ? dresses.value(entry, "price") : Value();
}
double shopCtrl::getShopGold(DressId dressId) const {
  return dressShopltCtrl::getCurrentPrice(getShopId(dressId)).num();
}
Value shopCtrl::getDressId(ItemId itemId) const {
  // Only for items with the DRESS effect is the result a dress id.
  if (backpackltCtrl::getResultType(itemId) != gItemEffectDef::DRESS) return {};
  return backpackltCtrl::getResult(itemId);
}

shopCtrl::Cart shopCtrl::getDressShoppingCartList() const {
  Cart cart;
  // Since the cart is drawn from `lists`, a dress that is no longer in sale drops out of it.
  for (const Table::Entry& category : getDressShopList().lists) {
    Table records;
    for (const Value& dress : category.value.table().values())
      if (dress["inCart"].isTrue()) records.push(dress);
    // Categories without a wanted dress get no group. Two dresses in one category and one in
    // another give two groups and a count of 3.
    if (records.isEmpty()) continue;
    cart.records.push(records);
    cart.count += records.size();
  }
  return cart;
}

static void changeCart(ShopItemId shopItemID, bool isWanted) {
  shopCtrl::putIntoCart(shopItemID, isWanted).then([](const Answer& answer) {
    // The screen already shows the change. After a refusal, this makes it show the cart as it is.
    if (!answer.isDone()) VornDSendMessage("MESSAGE_ITEM_CASTLE_CART_CHANGE");
  });
}
void shopCtrl::addToShoppingCart(ShopItemId shopItemID) { changeCart(shopItemID, true); }
void shopCtrl::removeFromShoppingCart(ShopItemId shopItemID) { changeCart(shopItemID, false); }

// ---- requests

Request shopCtrl::reqBuyInItemShop(ShopItemId shopItemID, double count, bool useAtOnce,
                                   bool isDiscount) {
  return buyItem(shopItemID, count, useAtOnce, isDiscount);
}

static Table lasting(const Table& counts) {
  Table seconds;
  // Gives the duration of each dress by shop item id, whatever its count, and caps it at 1e9
  // seconds.
  for (const Table::Entry& e : counts)
    seconds.set(e.key,
                std::min(module<dressCtrl>().lastsFor(dresses.value(e.key, "dressId")), 1e9));
  return seconds;
}

Request shopCtrl::buyInDressShop(ShopItemId shopItemID, double count, bool andWear) {
  // The gold is the current price times the count: 3 dresses at 200 are sent as 600.
  return buyDress(shopItemID, count, andWear,
                  dressShopltCtrl::getCurrentPrice(shopItemID).num() * count,
                  lasting({{shopItemID.text(), count}}));
}
Request shopCtrl::buyInDressShoppingCart(const Table& counts) {
  double gold = 0;
  // Keys are shop item ids and values are counts: 2 at 300 and 1 at 450 make 1050.
  for (const Table::Entry& e : counts)
    gold += dressShopltCtrl::getCurrentPrice(e.key).num() * e.value.num();
  return buyCart(counts, gold, lasting(counts));
}
