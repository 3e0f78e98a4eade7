// Gifts that are offered for money or gold, and which of them the player has seen.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

// ---- what the player has seen stays marked, so that its badge goes out

void VornDCheckTriggerLuckyGift(const Value& giftId);  // only gifts that luck triggers
bool VornDIfTriggerLuckyGiftChecked(const Value& giftId);
void VornDCheckRechargeTask(const Value& taskID);
bool VornDIfRechargeTaskChecked(const Value& taskID);
// The settings key of the mark that this opening of an activity was seen.
std::string gGenUniqueGreenKey(const Value& activityId, const Value& subType,
                               const Value& openCount);
// The server time at which a recommended gift was seen in this run; nothing when it wasn't.
Value gGetShouTuiWatched(const Value& giftId);
void gSetShouTuiWatched(const Value& giftId);
void gSetShouTuiNotWatched(const Value& giftId);

// ---- pop-ups

bool VornDSIfPopUpGiftExist(const Value& giftId);
void VornDShowGiftPopView(const Value& giftId);
// Once each time the activity opens. True when it is shown now.
bool VornDOpenBestRewardByActivityID(const Value& activityId, const Value& subType = {});

// ---- offers

// The ids, as texts, of those on sale at the stage that the player's kingdom has reached.
Table VornDGetPetGiftList();
double VornDGetGiftRemainBuyTimes(const Value& giftData);
// A false handle when there is nothing to buy.
Handle<basePanel> VornDOpenCastleGiftView(const Value& _id, const Value& fromCenter = {},
                                          const Value& pointID = {}, const Value& giftId = {},
                                          const Value& showMainUi = {});
// For gold after a question, or for money; what stands in the way is told.
void VornDBuyVipExclusiveGift(int targetLv);

bool VornDIsCashServer();  // a server that tests gifts for money

bool VornDIsAllianceGiftItem(const Value& itemId);
void gShowAllianceGiftTip(const Value& itemId, Node* target);
bool VornDIsCashPurchaseGift(const Value& giftId);
bool VornDIsGoldTrainGift(const Value& giftId);
