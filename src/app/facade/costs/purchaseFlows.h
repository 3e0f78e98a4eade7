// Flows that wait for the player's decision.
#pragma once

#include "app/common/tabMachine/tab.h"

// Offers the missing resources, [{resid, rescount}], for gold; `resBuyType` is a RESBUYVIEW_TYPE.
// Outputs true when the player paid.
Tab tabBuildCreateResBuy(double resToGold, const Table& resTable, int resBuyType);
// Offers the second builder for work that takes `costTime` seconds. Outputs whether the player
// accepted.
Tab tabBuyBuilderEx(double costTime);
// Asks for the secondary password and outputs it. If the player has none and goes to set one up,
// outputs two values, nothing and true.
Tab tabSecondPwdConfirm();

// Outputs true and 0 if the player has `needGold`. Otherwise tells them how much is missing, offers
// a way to the store, and ends without waiting for an answer.
Tab tabBuyGoldIfNotEnough(double needGold);
// Lets the player get stamina, and outputs whether they have `needCount` afterwards.
Tab tabBuyPhysicalIfNotEnough(double needCount);
// Lets the player exchange rune stones, and outputs whether they did. `runeTime` is 1 for the first
// exchange.
Tab tabExchangeStone(int runeTime);
