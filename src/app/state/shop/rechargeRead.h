// The configuration of packages that are bought with money.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace rechargeRead {

bool isPack(const Value& rid);
Table getPacks();                           // the ids of all that have a page, in their order
std::string getGiftName(const Value& rid);  // "" for a pack without a name
std::string getCategory(const Value& rid);  // "gold", "gift", "dailyspecial" or "hot_gift"
Table getGoods(const Value& rid);           // id, count, id, count, …
int getBuyLimit(const Value& rid);          // 0 for none
// {activeModelType, activeName, activeBg} of a package's page, or nothing.
Value getPageViewData(const Value& rid);
double getRechargePrice(const Value& rid);  // in dollars
int getPayType(const Value& rid);           // gRechargeActivityBuyType
bool isSelfChooseGift(const Value& rid);
bool isSparGift(const Value& rid);  // paid in gems
double getSparPrice(const Value& rid);
// {csb} of the pop-up of a gift that luck triggers, or nothing.
Value getTriggerLuckyShowCfg(const Value& giftId);
std::optional<std::string> getPrivilegeGiftBanner(const Value& giftId);
Table getPromoIcon(const Value& id);                        // {icon}
Table getAutoSpringChargeIdListByType(int autoSpringType);  // ids, for a gAutoSpringGiftType
double convertPidToThirdCash(const Value& productKey);

// ---- the store's products

Value getCatalogueEntry(const Value& rid);   // {pid, isActive, device, pIndex}, or nothing
Value getPid(const Value& rid);              // the product's key
int getBuyType(const Value& rid);            // gBuyType; 0 for what no store sells
std::string getSku(const Value& rid);        // as the store names it; "" without one
Value getPackOfSku(const std::string& sku);  // the first that is sold as that product

}  // namespace rechargeRead
