// The configuration of packages that are bought with money.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace rechargeRead {

bool isPack(PackId rid);
Table getPacks();                     // ids of all packs that have a page
std::string getGiftName(PackId rid);  // "" for a pack without a name
std::string getCategory(PackId rid);  // "gold", "gift", "dailyspecial" or "hot_gift"
std::string getPicture(PackId rid);   // picture of a pack that is mainly gold; "" for others
Table getGoods(PackId rid);           // id, count, id, count, …
int getBuyLimit(PackId rid);          // 0 for no limit
// {activeModelType, activeName, activeBg} of a package's page, or nothing.
Value getPageViewData(PackId rid);
double getRechargePrice(PackId rid);  // in dollars
int getPayType(PackId rid);           // gRechargeActivityBuyType
bool isSelfChooseGift(PackId rid);
bool isSparGift(PackId rid);  // paid in gems
double getSparPrice(PackId rid);
// {csb}, the name of the layout for the pop-up of a lucky gift, or nothing.
Value getTriggerLuckyShowCfg(PackId giftId);
std::optional<std::string> getPrivilegeGiftBanner(PackId giftId);
Table getPromoIcon(const Value& id);  // {icon}
// The ids of the gifts for a gAutoSpringGiftType.
Table getAutoSpringChargeIdListByType(int autoSpringType);
double convertPidToThirdCash(const Value& productKey);

// ---- the store's products

Value getCatalogueEntry(PackId rid);         // {pid, isActive, device, pIndex}, or nothing
Value getPid(PackId rid);                    // the key of the store's product for the pack
int getBuyType(PackId rid);                  // gBuyType; 0 for a pack that no store sells
std::string getSku(PackId rid);              // the store's name for the product; "" without one
Value getPackOfSku(const std::string& sku);  // nothing if several packs share the product

}  // namespace rechargeRead
