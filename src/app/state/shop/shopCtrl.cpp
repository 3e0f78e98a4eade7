#include "app/state/shop/shopCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"

PLAYER_MODULE(shopCtrl);

namespace {

const ConfigTable dresses("dressShop");

double unitPrice(const ShopItem& item, bool isDiscount) {
  double now = serviceFunctions::systemTime();
  bool isReduced = isDiscount && now >= item.Dbegintime() && now < item.Dendtime();
  return isReduced ? item.discountPrice() : item.price();
}

}  // namespace

shopCtrl::shopCtrl() : shop_(realm("shop")) {}

// ---- items

Table shopCtrl::getShopItemList() const {
  Table lists{{"hot", Table()}, {"battle", Table()}, {"resource", Table()}, {"other", Table()}};
  for (const Value& id : shopltCtrl::ids().values()) {
    if (!shopltCtrl::isShopItemValid(id)) continue;
    ShopItem item = *shopltCtrl::getShopItem(id);
    item.table.merge(shop_["offers"].table().byId(id).table());  // what the server changes for now
    Value list = lists[item.list()];
    if (list.isTable()) list.table().push(item);
    if (item.hot()) lists["hot"].table().push(item.table.copy());
  }
  return lists;
}

std::optional<ShopItem> shopCtrl::getShopItemByItemID(const Value& itemId) const {
  auto item = shopltCtrl::getShopItemByItemID(itemId);
  if (item) item->table.merge(shop_["offers"].table().byId(item->shopItemID()).table());
  return item;
}

std::optional<Table> shopCtrl::getLimitDataByID(const Value& shopItemID) const {
  auto item = shopltCtrl::getShopItem(shopItemID);
  if (!item || !item->limit()) return {};
  double left =
      std::max(0.0, item->limitNum() - module<dailyLimitShopItemMgr>().getBuyCount(shopItemID));
  return Table{{"cur", left}, {"max", item->limitNum()}};
}

Table shopCtrl::checkHotNew(const Table& hotList) const {
  Table types;
  for (const Value& good : hotList.values()) {
    Value type = good["type"];
    bool isNew = good["newTime"].num() > shop_["readTimes"].table().byId(type).num();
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

void shopCtrl::updateLastReadTime(const Table& record) {
  for (const Value& type : record["typeList"].table().values())
    shop_["readTimes"].table().setById(type, serviceFunctions::systemTime());
  announce("MESSAGE_BAG_RED_POINT_CHANGE");
}

void shopCtrl::reqBuyInItemShop(const Value& shopItemID, double count, bool useAtOnce,
                                bool isDiscount) {
  auto item = shopltCtrl::getShopItem(shopItemID);
  if (!item || count < 1) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
  if (!shopltCtrl::isShopItemValid(shopItemID))
    return answer("MESSAGE_ITEM_LIMITITEM_TIMEOUT_BACK", {{"err", gErrDef::Err_BUY_GOOD_FAILED}});
  item->table.merge(shop_["offers"].table().byId(shopItemID).table());
  auto limit = getLimitDataByID(shopItemID);
  if (limit && (*limit)["cur"].num() < count) return refuse(gErrDef::Err_LIMIT_USE_TIMES);
  if (!playerGoods::pay(item->currencyType(), unitPrice(*item, isDiscount) * count))
    return refuse(gErrDef::Err_GOLD_NOT_REACH);
  double units = item->number() * count;
  module<dailyLimitShopItemMgr>().addBuyCount(shopItemID, count);
  playerGoods::gain(item->id(), units);
  if (!useAtOnce) return answer("MESSAGE_MALL_BUY_SUCCESS", {{"shopItemID", shopItemID}});
  answer("MESSAGE_MALL_SUCCESS", {{"shopItemID", shopItemID}});
  module<backpackCtrl>().reqUseItem(item->id(), units);
}

// ---- dresses

Table shopCtrl::getDressShopList() const {
  Table lists;
  for (const Table::Entry& e : dresses.rows()) {
    ShopItem item = e.value.table().copy();
    item.shopItemID(int(parseNumber(e.key.text()).value_or(0)));
    int category = item.table["category"].integer();
    if (!lists.has(category)) lists.set(category, Table());
    lists[category].table().push(item);
  }
  return lists;
}

Table shopCtrl::getDressShopList_new() const {
  Table byDress;
  for (const Table::Entry& category : getDressShopList()) {
    Table records;
    for (const Value& item : category.value.table().values())
      records.set(Key::of(item["dressId"]), item);
    byDress.set(category.key, records);
  }
  return byDress;
}

std::optional<ShopItem> shopCtrl::dress(const Value& dressId) const {
  for (const Table::Entry& category : getDressShopList())
    for (const Value& item : category.value.table().values())
      if (item["dressId"].num() == dressId.num()) return ShopItem(item);
  return {};
}

Value shopCtrl::getShopId(const Value& dressId) const {
  auto item = dress(dressId);
  return item ? Value(item->shopItemID()) : Value();
}
Value shopCtrl::getShopOriginal(const Value& dressId) const {
  auto item = dress(dressId);
  return item ? item->table["originalPrice"] : Value();
}
double shopCtrl::getShopGold(const Value& dressId) const {
  auto item = dress(dressId);
  return item ? item->price() : 0;
}
Value shopCtrl::getDressId(const Value& itemId) const {
  for (const Table::Entry& e : dresses.rows())
    if (e.value["id"].num() == itemId.num()) return e.value["dressId"];
  return {};
}

shopCtrl::Cart shopCtrl::getDressShoppingCartList() const {
  Cart cart;
  for (const Table::Entry& category : getDressShopList()) {
    Table records;
    for (const Value& item : category.value.table().values())
      if (shop_["cart"].table().byId(item["shopItemID"]).isTrue()) records.push(item);
    if (records.isEmpty()) continue;
    cart.records.push(records);
    cart.count += records.size();
  }
  return cart;
}

void shopCtrl::addToShoppingCart(const Value& shopItemID) {
  if (dresses.has(shopItemID)) shop_["cart"].table().setById(shopItemID, true);
  announce("MESSAGE_ITEM_CASTLE_CART_CHANGE");
}
void shopCtrl::removeFromShoppingCart(const Value& shopItemID) {
  shop_["cart"].table().setById(shopItemID, {});
  announce("MESSAGE_ITEM_CASTLE_CART_CHANGE");
}

std::string_view shopCtrl::buyDress(const Value& shopItemID, double count) {
  Table row = dresses.row(shopItemID);
  if (row.isEmpty()) return gErrDef::Err_ILLEGAL_PARAMS;
  int currency = row["currencyType"].integer(gIDDef::GOLD);
  if (!playerGoods::pay(currency, row["price"].num() * count)) return gErrDef::Err_GOLD_NOT_REACH;
  playerGoods::gain(row["dressId"], count);
  shop_["cart"].table().setById(shopItemID, {});
  return gErrDef::Err_None;
}

void shopCtrl::buyInDressShop(const Value& shopItemID, double count, bool andWear) {
  std::string_view error = buyDress(shopItemID, count);
  if (error != gErrDef::Err_None) return refuse(error);
  answer("MESSAGE_ITEM_CASTLE_CART_CHANGE");
  announce("MESSAGE_ITEM_CASTLE_DRESS_CHANGE",
           {{"dressId", dresses.value(shopItemID, "dressId")}, {"isWorn", andWear}});
}

// All or nothing: a cart that the player can't pay stays as it is.
void shopCtrl::buyInDressShoppingCart(const Table& counts) {
  Table sums;
  for (const Table::Entry& e : counts) {
    Table row = dresses.row(e.key);
    Value currency = row["currencyType"].integer(gIDDef::GOLD);
    double price = row["price"].num() * e.value.num();
    sums.setById(currency, sums.byId(currency).num() + price);
  }
  for (const Table::Entry& e : sums)
    if (playerGoods::count(e.key) < e.value.num()) return refuse(gErrDef::Err_GOLD_NOT_REACH);
  for (const Table::Entry& e : counts) buyDress(e.key, e.value.num());
  answer("MESSAGE_ITEM_CASTLE_CART_CHANGE");
  announce("MESSAGE_ITEM_CASTLE_DRESS_CHANGE");
}
