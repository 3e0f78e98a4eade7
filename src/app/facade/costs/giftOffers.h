// Gifts that are offered for money or gold, and which of them the player has seen.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// ---- what the player has seen stays marked, so that its badge goes out

void VornDCheckTriggerLuckyGift(PackId giftId);  // only gifts that luck triggers
bool VornDIfTriggerLuckyGiftChecked(PackId giftId);
void VornDCheckRechargeTask(TaskId taskID);
bool VornDIfRechargeTaskChecked(TaskId taskID);
// The settings key of the mark that this opening of an activity was seen.
std::string gGenUniqueGreenKey(ActivityId activityId, const Value& subType, const Value& openCount);
// The server time at which a recommended gift was seen in this run; nothing when it wasn't.
Value gGetShouTuiWatched(PackId giftId);
void gSetShouTuiWatched(PackId giftId);
void gSetShouTuiNotWatched(PackId giftId);

// ---- pop-ups

bool VornDSIfPopUpGiftExist(PackId giftId);
void VornDShowGiftPopView(PackId giftId);
// Once each time the activity opens. True when it is shown now.
bool VornDOpenBestRewardByActivityID(ActivityId activityId, const Value& subType = {});

// ---- offers

// The ids, as texts, of those on sale at the stage that the player's kingdom has reached.
Table VornDGetPetGiftList();
double VornDGetGiftRemainBuyTimes(const Value& giftData);
// A false handle when there is nothing to buy.
Handle<basePanel> VornDOpenCastleGiftView(const Value& _id, const Value& fromCenter = {},
                                          const Value& pointID = {}, PackId giftId = {},
                                          const Value& showMainUi = {});
// For gold after a question, or for money; what stands in the way is told.
void VornDBuyVipExclusiveGift(int targetLv);

bool VornDIsCashServer();  // a server that tests gifts for money

bool VornDIsAllianceGiftItem(ItemId itemId);
void gShowAllianceGiftTip(ItemId itemId, Node* target);
bool VornDIsCashPurchaseGift(PackId giftId);
bool VornDIsGoldTrainGift(PackId giftId);
