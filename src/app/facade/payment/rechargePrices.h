// The prices of goods that cost money, in the store's currency or, in the Vietnamese version, in
// its regional currency.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Shows a price on a label or a button. In the Vietnamese version, the price is a number with the
// picture of the regional currency, and `strWrapFunc` may put it into a longer text. Elsewhere it
// is the store's own text. With `isNotPrice`, the text is shown unchanged in every version. Returns
// VornDRechargeTopNodeOffsetY.
double VornDSetRechargePriceString(Node& node, const Value& priceOrStr, bool isNotPrice = false,
                                   const Fn<std::string(const std::string&)>& strWrapFunc = {});

// The picture of the regional currency, `width` points wide, as markup for a text.
std::string thirdCashPicture(double width);

// Whether a privilege gift costs spar instead of money.
bool VornDIsSparPrivilegeGift(PackId giftId);
// Opens the screen for the first purchase or, once the player has bought something, its list of
// tasks.
void VornDShowFirstRechargeTask();
