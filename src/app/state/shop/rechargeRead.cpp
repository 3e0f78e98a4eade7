/*
 * Reads packages from the configuration tables. Most functions fetch one column of a package's
 * row. The store's products take a longer path: a package id leads to a catalogue entry, its pid
 * to a product, and that to the store's own name. getPackOfSku walks this path backwards by trying
 * each catalogue row.
 */
#include "app/state/shop/rechargeRead.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/state/base/configTable.h"
#include "app/state/shop/rechargeExtraltCtrl.h"

namespace {

const ConfigTable packages("recharge");
const ConfigTable catalogue("recharge_client_config"), products("recharge_products_ar");
const ConfigTable prices("new_productid_info_ar");

constexpr double kThirdCashOfDollar = 100;

}  // namespace

bool rechargeRead::isPack(PackId rid) { return packages.has(rid); }

Table rechargeRead::getPacks() {
  Table ids;
  // Packs without a page are left out here, though isPack is true for them.
  for (const Table::Entry& e : packages.rows())
    if (e.value["page"].isTable()) ids.push(*parseNumber(e.key.text()));
  return ids;
}

std::string rechargeRead::getCategory(PackId rid) { return packages.value(rid, "category").text(); }
std::string rechargeRead::getPicture(PackId rid) { return packages.value(rid, "picture").text(); }
Table rechargeRead::getGoods(PackId rid) { return packages.value(rid, "goods").table().copy(); }
int rechargeRead::getBuyLimit(PackId rid) { return packages.value(rid, "limit").integer(); }

std::string rechargeRead::getGiftName(PackId rid) {
  Value key = packages.value(rid, "name");
  return key.isNothing() ? "" : i18n(key.text());
}

Value rechargeRead::getPageViewData(PackId rid) {
  Value page = packages.value(rid, "page");
  // A deep copy, because the page is a nested table that callers could otherwise change in the
  // configuration.
  return page.isTable() ? Value(page.table().deepCopy()) : Value();
}

double rechargeRead::getRechargePrice(PackId rid) { return packages.value(rid, "price").num(); }
int rechargeRead::getPayType(PackId rid) {
  // A package without a payType counts as NORMAL.
  return packages.value(rid, "payType").integer(gRechargeActivityBuyType::NORMAL);
}
bool rechargeRead::isSelfChooseGift(PackId rid) {
  return packages.value(rid, "isSelfChosen").isTrue();
}
// The presence of sparPrice decides, not its amount, so a price of 0 still makes it a gem gift.
bool rechargeRead::isSparGift(PackId rid) { return !packages.value(rid, "sparPrice").isNothing(); }
double rechargeRead::getSparPrice(PackId rid) { return packages.value(rid, "sparPrice").num(); }
Value rechargeRead::getTriggerLuckyShowCfg(PackId giftId) {
  return packages.value(giftId, "luckyShow");
}

std::optional<std::string> rechargeRead::getPrivilegeGiftBanner(PackId giftId) {
  Value banner = packages.value(giftId, "banner");
  return banner.isNothing() ? std::nullopt : std::optional(banner.text());
}

Table rechargeRead::getPromoIcon(const Value& id) {
  // Pack 12 gives "icon_recharge_12.png". For an unknown id, the icon is nothing.
  return {{"icon", packages.has(id) ? Value("icon_recharge_" + id.text() + ".png") : Value()}};
}

Table rechargeRead::getAutoSpringChargeIdListByType(int autoSpringType) {
  Table ids;
  for (const Table::Entry& e : packages.rows())
    if (e.value["autoSpring"].num() == autoSpringType) ids.push(parseNumber(e.key.text()));
  return ids;
}

double rechargeRead::convertPidToThirdCash(const Value& productKey) {
  // Rounding is needed because the product can fall just beside a whole number: 19.99 times 100 is
  // slightly less than 1999 in floating point.
  return std::round(prices.value(productKey, "price").num() * kThirdCashOfDollar);
}

// ---- the store's products

Value rechargeRead::getCatalogueEntry(PackId rid) {
  // The configured entry wins; the catalogue set in rechargeExtraltCtrl is asked only when there
  // is none.
  const Value own = catalogue.rows().byId(rid);
  return own.isNothing() ? rechargeExtraltCtrl::getRechargeClientCfgDataByID(rid) : own;
}
Value rechargeRead::getPid(PackId rid) { return getCatalogueEntry(rid)["pid"]; }
int rechargeRead::getBuyType(PackId rid) { return getCatalogueEntry(rid)["isActive"].integer(); }
std::string rechargeRead::getSku(PackId rid) {
  return products.value(getPid(rid), "productIdentifier").text();
}
Value rechargeRead::getPackOfSku(const std::string& sku) {
  Value found;
  for (const Table::Entry& e : catalogue.rows()) {
    // Packs without a product have the name "", so an empty sku would match them all.
    if (sku.empty() || getSku(e.key) != sku) continue;
    // A second match makes the answer ambiguous, so the search gives up instead of returning the
    // first pack.
    if (!found.isNothing()) return {};
    found = parseNumber(e.key.text());
  }
  return found;
}
