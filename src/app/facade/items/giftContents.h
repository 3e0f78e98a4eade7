// The contents of gifts: choice gifts, from which the player picks one item, and lists of rewards.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// How much of a resource a choice gift gives if the player picks it; 0 if it isn't among the
// options.
double VornDChooseGiftToResCount(ItemId itemId, ResourceId resId);
// The position of the resource among the gift's options, from 1. If several options give it, the
// last one; 0 if none does.
int VornDGetChooseGiftResOrder(ItemId itemId, ResourceId resId);

struct GiftRewards {
  std::string text;  // "" if the rewards include neither resources nor speed-ups
  double resources = 0;
  double speedUp = 0;  // seconds
};
// Sums up the resources and the time in a list of rewards, {id, count} each.
GiftRewards VornDGetGiftRewardsContentDesc(const Table& totalReward);

// An offer's position on its screen, for the purchase analytics.
std::string VornDGetRechargeLogPositon(int row = 0, int col = 0);
void VornDMarkGiftDataDirty();
