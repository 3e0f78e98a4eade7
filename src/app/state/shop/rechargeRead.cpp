#include "app/state/shop/rechargeRead.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/constdef/rechargeDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable packages("recharge");

constexpr double kThirdCashOfDollar = 100;

}  // namespace

std::string rechargeRead::getGiftName(const Value& rid) {
  Value key = packages.value(rid, "name");
  return key.isNothing() ? "" : i18n(key.text());
}

Value rechargeRead::getPageViewData(const Value& rid) {
  Value page = packages.value(rid, "page");
  return page.isTable() ? Value(page.table().deepCopy()) : Value();
}

double rechargeRead::getRechargePrice(const Value& rid) {
  return packages.value(rid, "price").num();
}
int rechargeRead::getPayType(const Value& rid) {
  return packages.value(rid, "payType").integer(gRechargeActivityBuyType::NORMAL);
}
bool rechargeRead::isSelfChooseGift(const Value& rid) {
  return packages.value(rid, "isSelfChosen").isTrue();
}
Value rechargeRead::getTriggerLuckyShowCfg(const Value& giftId) {
  return packages.value(giftId, "luckyShow");
}

std::optional<std::string> rechargeRead::getPrivilegeGiftBanner(const Value& giftId) {
  Value banner = packages.value(giftId, "banner");
  return banner.isNothing() ? std::nullopt : std::optional(banner.text());
}

Table rechargeRead::getPromoIcon(const Value& id) {
  return {{"icon", packages.has(id) ? Value("icon_recharge_" + id.text() + ".png") : Value()}};
}

Table rechargeRead::getAutoSpringChargeIdListByType(int autoSpringType) {
  Table ids;
  for (const Table::Entry& e : packages.rows())
    if (e.value["autoSpring"].num() == autoSpringType) ids.push(parseNumber(e.key.text()));
  return ids;
}

double rechargeRead::convertPidToThirdCash(const Value& productKey) {
  for (const Table::Entry& e : packages.rows())
    if (e.value["pid"] == productKey)
      return std::round(e.value["price"].num() * kThirdCashOfDollar);
  return 0;
}
