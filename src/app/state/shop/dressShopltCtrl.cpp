/*
 * Links three kinds of id: the dress, its entry in the `dressShop` table and the item that gives
 * it. What is sold comes from that table, while present discounts come from `shopCtrl`. The points
 * of a castle's skin are in a separate table, `dress`.
 */
#include "app/state/shop/dressShopltCtrl.h"

#include "app/state/base/configTable.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/shopCtrl.h"

namespace {

const ConfigTable entries("dressShop");
const ConfigTable skins("dress");

}  // namespace

// The table is keyed by entry, so finding a dress means searching all rows. The key is text and is
// turned back into a number.
Value dressShopltCtrl::getShopId(DressId dressId) {
  for (const Table::Entry& e : entries.rows())
    if (e.value["dressId"].num() == dressId.num()) return parseNumber(e.key.text());
  return {};
}

Table dressShopltCtrl::getResult(ShopItemId shopId) {
  if (!entries.has(shopId)) return {};
  return Table::list({Table{{"id", getitemId(entries.value(shopId, "dressId"))}, {"count", 1}}});
}

Value dressShopltCtrl::getitemId(DressId dressId) {
  if (dressId.isNothing()) return {};
  return backpackltCtrl::getDressItemID(dressId);
}

// An entry is sold unless it is marked `notSold`; an id without an entry isn't.
bool dressShopltCtrl::inSale(ShopItemId shopId) {
  return entries.has(shopId) && !entries.value(shopId, "notSold").isTrue();
}

bool dressShopltCtrl::inDiscount(ShopItemId shopId) {
  return module<shopCtrl>().dressSale(shopId).has_value();
}

// A running sale takes precedence over the ordinary price in the table.
Value dressShopltCtrl::getCurrentPrice(ShopItemId shopId) {
  if (auto sale = module<shopCtrl>().dressSale(shopId)) return sale->gold;
  return entries.value(shopId, "price");
}

// Points are stored by skin, so the id goes through `skinOf` first. A skin with 0 points gives 0,
// which differs from one without any entry for points.
std::optional<int> dressShopltCtrl::getCastlrDressPoint(DressId skinId) {
  const Value points = skins.value(dressltCtrl::skinOf(skinId), "points");
  return points.isNothing() ? std::nullopt : std::optional(points.integer());
}
