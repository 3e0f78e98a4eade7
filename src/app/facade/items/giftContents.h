// What lies in gifts: those of which a player picks one thing, and lists of rewards.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// How much of a resource a choice gift gives to who picks that; 0 when it can't be picked.
double VornDChooseGiftToResCount(ItemId itemId, ResourceId resId);
// The place of that resource among the gift's options, from 1; the last if several give it, else 0.
int VornDGetChooseGiftResOrder(ItemId itemId, ResourceId resId);

struct GiftRewards {
  std::string text;  // "" when the list has neither
  double resources = 0;
  double speedUp = 0;  // seconds
};
// The resources and the time in a list of rewards, {id, count} each.
GiftRewards VornDGetGiftRewardsContentDesc(const Table& totalReward);

// The place of an offer on its screen, for the analytics of purchases.
std::string VornDGetRechargeLogPositon(int row = 0, int col = 0);
void VornDMarkGiftDataDirty();
