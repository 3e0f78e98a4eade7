// Gifts that are offered for money or gold, and which of them the player has seen.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// ---- offers that the player has seen: they are marked, and their badges disappear

void VornDCheckTriggerLuckyGift(PackId giftId);  // marks a lucky gift; ignores others
bool VornDIfTriggerLuckyGiftChecked(PackId giftId);
void VornDCheckRechargeTask(TaskId taskID);
bool VornDIfRechargeTaskChecked(TaskId taskID);
// The settings key that marks this opening of an activity as seen.
std::string gGenUniqueGreenKey(ActivityId activityId, const Value& subType, const Value& openCount);
// When the player last saw a recommended gift, in server time; nothing if never. Forgotten when the
// client ends.
Value gGetShouTuiWatched(PackId giftId);
void gSetShouTuiWatched(PackId giftId);
void gSetShouTuiNotWatched(PackId giftId);

// ---- pop-ups

bool VornDSIfPopUpGiftExist(PackId giftId);
void VornDShowGiftPopView(PackId giftId);
// Shows the best reward of an activity, once each time the activity opens. Returns whether it is
// shown now.
bool VornDOpenBestRewardByActivityID(ActivityId activityId, const Value& subType = {});

// ---- offers

// The ids, as texts, of the pet gifts on sale at the stage that the player's kingdom has reached.
Table VornDGetPetGiftList();
double VornDGetGiftRemainBuyTimes(const Value& giftData);
// Opens the screen that sells castle gifts. Returns an empty handle if there is nothing to buy.
Handle<basePanel> VornDOpenCastleGiftView(const Value& _id, const Value& fromCenter = {},
                                          const Value& pointID = {}, PackId giftId = {},
                                          const Value& showMainUi = {});
// Buys the gift for gold, after a confirmation, or for money. A tip says why if the player can't
// have it.
void VornDBuyVipExclusiveGift(int targetLv);

bool VornDIsCashServer();  // whether the player's kingdom takes part in the test of gifts for money

bool VornDIsAllianceGiftItem(ItemId itemId);
void gShowAllianceGiftTip(ItemId itemId, Node* target);
bool VornDIsCashPurchaseGift(PackId giftId);
bool VornDIsGoldTrainGift(PackId giftId);
