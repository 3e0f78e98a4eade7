// What goods for money cost, in the store's currency or the regional one.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Shows a price on a label or a button. The regional edition has it in third cash, as a number with
// the currency's picture, and `strWrapFunc` may put the markup into a longer text; elsewhere it is
// the store's own text. `isNotPrice` shows the text as it is everywhere. Gives back
// VornDRechargeTopNodeOffsetY.
double VornDSetRechargePriceString(Node& node, const Value& priceOrStr, bool isNotPrice = false,
                                   const Fn<std::string(const std::string&)>& strWrapFunc = {});

// Whether a privilege gift is paid in gems.
bool VornDIsSparPrivilegeGift(PackId giftId);
// Opens the tasks of the first purchase that fit the account.
void VornDShowFirstRechargeTask();
