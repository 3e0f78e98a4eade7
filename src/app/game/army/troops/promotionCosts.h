// The cost of a promotion, and the requests for it. Both promotion screens use this.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/army/troops/costRow.h"
#include "app/game/army/troops/curSoldier.h"
#include "app/state/base/request.h"

struct PromotionPrice {
  double seconds = 0;
  double gold = 0;  // the price of promoting immediately
};
// Fills the row with the costs for the record's count, and notes in the record what the player
// lacks.
PromotionPrice showPromotionCosts(costRow& costs, CurSoldier current, int targetId, int sourceId);

// Promotes immediately for gold. All screens share one confirmation a day. The button shows a
// waiting mark until the answer comes.
void promoteAtOnce(View& screen, Node& button, Fn<double()> price, Fn<void()> send);
// Sends a promotion. When a promotion that takes time has begun, this screen and the one before it
// close. After a refusal the player can choose again.
void sendPromotion(basePanel& screen, int targetId, double count, int mode, int sourceId);
void tellElitePointsShort();
