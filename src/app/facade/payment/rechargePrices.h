// The prices of goods that cost money, in the store's currency or the regional one.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Shows a price on a label or a button. In the regional edition the price is a number with the
// picture of the regional currency, and `strWrapFunc` may put it into a longer text. Elsewhere it
// is the store's own text. With `isNotPrice` the text is shown unchanged in every edition. Returns
// VornDRechargeTopNodeOffsetY.
double VornDSetRechargePriceString(Node& node, const Value& priceOrStr, bool isNotPrice = false,
                                   const Fn<std::string(const std::string&)>& strWrapFunc = {});

// The picture of the regional currency, `width` points wide, as markup for a text.
std::string thirdCashPicture(double width);

// Whether a privilege gift is paid in gems.
bool VornDIsSparPrivilegeGift(PackId giftId);
// Opens the tasks of the first purchase that fit the account.
void VornDShowFirstRechargeTask();
