/*
 * Looks up goods in the "shop" table and judges their sale period and price by the current system
 * time. The full record comes from getShopItem as a filled-in copy, which the checks for validity
 * and discount then take; the small getters read single columns by id instead. No result is kept,
 * so the price of the same record can change between two calls.
 */
#include "app/state/shop/shopltCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable shop("shop");

}  // namespace

Table shopltCtrl::ids() {
  Table ids;
  for (const Table::Entry& e : shop.rows()) ids.push(parseNumber(e.key.text()));
  return ids;
}

// Returns a copy, since callers add fields to it.
std::optional<ShopItem> shopltCtrl::getShopItem(ShopItemId shopItemId) {
  if (!shop.has(shopItemId)) return {};
  ShopItem item = shop.row(shopItemId).copy();
  item.shopItemID(shopItemId.integer());
  item.itemId(item.id());
  // Defaults only replace absent columns; a value that the row states is kept.
  if (!item.table.has("currencyType")) item.currencyType(gIDDef::GOLD);
  if (!item.table.has("number")) item.number(1);
  return item;
}

double shopltCtrl::getPrice(ShopItemId shopItemId) { return shop.value(shopItemId, "price").num(); }
int shopltCtrl::getShopItemCurrencyType(ShopItemId shopItemId) {
  return shop.value(shopItemId, "currencyType").integer(gIDDef::GOLD);
}
int shopltCtrl::getResultID(ShopItemId shopItemId) {
  return shop.value(shopItemId, "id").integer();
}
int shopltCtrl::getLimitShopItemType(ShopItemId shopItemId) {
  return shop.value(shopItemId, "limit").integer();
}

bool shopltCtrl::isShopItemValid(const ShopItem& item) {
  return item.endtime() <= 0 || item.endtime() > serviceFunctions::systemTime();
}
bool shopltCtrl::isReduced(const ShopItem& item) {
  const double now = serviceFunctions::systemTime();
  // The start counts and the end doesn't: from 100 to 200, the discount applies at 100 but no
  // longer at 200.
  return item.Dbegintime() <= now && now < item.Dendtime();
}
double shopltCtrl::getCurrentPrice(const ShopItem& item) {
  return isReduced(item) ? item.discountPrice() : item.price();
}
