// The configuration of packages that are bought with money.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace rechargeRead {

std::string getGiftName(const Value& rid);  // "" when it has none
// {activeModelType, activeName, activeBg} of a package's page, or nothing.
Value getPageViewData(const Value& rid);
double getRechargePrice(const Value& rid);  // in dollars
int getPayType(const Value& rid);           // gRechargeActivityBuyType
bool isSelfChooseGift(const Value& rid);
// {csb} of the pop-up of a gift that luck triggers, or nothing.
Value getTriggerLuckyShowCfg(const Value& giftId);
std::optional<std::string> getPrivilegeGiftBanner(const Value& giftId);
Table getPromoIcon(const Value& id);                        // {icon}
Table getAutoSpringChargeIdListByType(int autoSpringType);  // ids, for a gAutoSpringGiftType
double convertPidToThirdCash(const Value& productKey);

}  // namespace rechargeRead
