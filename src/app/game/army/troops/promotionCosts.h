// What a promotion costs, as both of its screens show, ask and send it.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/army/troops/costRow.h"
#include "app/game/army/troops/curSoldier.h"
#include "app/state/base/request.h"

struct PromotionPrice {
  double seconds = 0;
  double gold = 0;  // for doing it at once
};
// Fills the row for the record's count, and writes into the record what is short.
PromotionPrice showPromotionCosts(costRow& costs, CurSoldier current, int targetId, int sourceId);

// Promotes at once for gold, with the one confirmation a day that all screens share. A waiting mark
// stands on the button until the answer comes.
void promoteAtOnce(View& screen, Node& button, Fn<double()> price, Fn<void()> send);
// How many of a kind the player has, wherever they are; those that train in the building count as
// one. Who sees that grow hasn't lost his order.
double trainedCount(int bid, int armyId);
// One that takes time closes the screen, and the one before it, when it has begun; after a refusal
// the player may choose again.
void sendPromotion(basePanel& screen, int targetId, double count, int mode, int sourceId);
// Tells that elite points are short.
void tellElitePointsShort();
