// Flows that wait for the player's decision.
#pragma once

#include "app/common/tabMachine/tab.h"

// Offers the missing resources, [{resid, rescount}], for gold; `resBuyType` is a RESBUYVIEW_TYPE.
// Outputs true when the player paid.
Tab tabBuildCreateResBuy(double resToGold, const Table& resTable, int resBuyType);
// Offers the second builder, who is missing for so long a work. Outputs whether the player took it.
Tab tabBuyBuilderEx(double costTime);
// Outputs the secondary password; or nothing, and true when the player goes to set one up.
Tab tabSecondPwdConfirm();

// Outputs true and 0 when the player has so much gold. Else tells what he lacks, with a way to the
// store, and ends without waiting for an answer.
Tab tabBuyGoldIfNotEnough(double needGold);
// Lets the player buy stamina, and outputs whether he has so much of it then.
Tab tabBuyPhysicalIfNotEnough(double needCount);
// Exchanges rune stones; outputs whether the player did. `runeTime` 1 is the first time.
Tab tabExchangeStone(int runeTime);
