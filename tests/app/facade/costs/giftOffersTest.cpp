/*
 * Checks the offers of gifts and packs: the marks of what was seen, the pop-up that shows once an
 * opening, the number of purchases left, the VIP pack and the badge with a count. Results are read
 * from return values, sent messages and the screen.
 */
#include "app/facade/costs/giftOffers.h"
#include "app/facade/progress/redPoints.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "clientTest.h"
#include "engine/scene/stage.h"

namespace {

using GiftOffersTest = ClientTest;

TEST_F(GiftOffersTest, WhatWasSeenStaysMarked) {
  VornDCheckTriggerLuckyGift(8201);  // not a lucky gift
  EXPECT_FALSE(VornDIfTriggerLuckyGiftChecked(8201));
  VornDCheckRechargeTask(7);
  // Ids may come as text or as numbers: 8 is marked as text and found as a number, 7 the other way
  // round.
  VornDCheckRechargeTask(Value("8"));
  EXPECT_TRUE(VornDIfRechargeTaskChecked(Value("7")));
  EXPECT_TRUE(VornDIfRechargeTaskChecked(8));
  EXPECT_FALSE(VornDIfRechargeTaskChecked(9));
  EXPECT_EQ(sent("MESSAGE_CLIENT_RECHARGE_GIFT_CHECKSTATE_CHANGE").size(), 2u);
}

TEST_F(GiftOffersTest, TheBestRewardShowsOnceAnOpening) {
  // Static, so that the lambda below can read it without a capture. Going from 3 to 4 plays the
  // next opening of the activity.
  static int opening;
  ModuleOperation best("castleSkinRead", "getBestConfig", [](const Args& args) {
    return Value(Table{{"if_pop", args[0] == 12 ? 1 : 0}});
  });
  ModuleOperation count("activityShowCtrl", "getOpenCountById",
                        [](const Args&) { return Value(opening); });
  opening = 3;
  EXPECT_FALSE(VornDOpenBestRewardByActivityID(11));
  EXPECT_TRUE(VornDOpenBestRewardByActivityID(12));
  EXPECT_FALSE(VornDOpenBestRewardByActivityID(12));
  // Another second argument is remembered separately, so it shows although the opening is the
  // same.
  EXPECT_TRUE(VornDOpenBestRewardByActivityID(12, 5));
  opening = 4;
  EXPECT_TRUE(VornDOpenBestRewardByActivityID(12));
}

TEST_F(GiftOffersTest, TellsHowOftenAGiftCanStillBeBought) {
  // With payType 2 a numeric extraData is the answer itself, here 3; the text "x" falls back to
  // the limit less the purchases, 9 - 1 = 8. With payType 1 extraData is ignored: 5 - 5 = 0. The
  // extraTime counts for gift 8104, but not for 8103.
  struct {
    Value gift;
    double times;
  } cases[] = {{{}, 0},
               {Table{{"payType", 2}, {"extraData", "3"}, {"buy_limit", 9}, {"already_buy", 1}}, 3},
               {Table{{"payType", 2}, {"extraData", "x"}, {"buy_limit", 9}, {"already_buy", 1}}, 8},
               {Table{{"payType", 1}, {"extraData", 3}, {"buy_limit", "5"}, {"already_buy", 5}}, 0},
               {Table{{"ID", 8104}, {"extraTime", 4}}, 4},
               {Table{{"ID", 8103}, {"extraTime", 4}}, 1}};
  for (const auto& c : cases) EXPECT_EQ(VornDGetGiftRemainBuyTimes(c.gift), c.times);
}

TEST_F(GiftOffersTest, AGiftThatNobodyKnowsHasNoPopUp) {
  VornDShowGiftPopView(1);
  step(0.2);
  EXPECT_TRUE(reads("This offer has ended."));
}

TEST_F(GiftOffersTest, AVipGiftIsBoughtOnceAndAfterAQuestion) {
  vipCtrl& vip = module<vipCtrl>();
  int lv = vip.getCurrentVipLv();
  // With this much gold, the refusal that follows can't come from the price.
  LordBase(records("lordInfo")["base"]).gold(1e6);
  VornDBuyVipExclusiveGift(lv + 1);
  step(0.2);
  EXPECT_TRUE(reads("too low"));
  VornDBuyVipExclusiveGift(lv);
  step(0.5);
  EXPECT_FALSE(vip.isVipExclusiveGiftHadBeenClaimed(lv));
  tap("OK");
  step(4);
  EXPECT_TRUE(vip.isVipExclusiveGiftHadBeenClaimed(lv));
  VornDBuyVipExclusiveGift(lv);
  step(0.2);
  EXPECT_TRUE(reads("You have this pack already."));
}

TEST_F(GiftOffersTest, ANamedBadgeFollowsItsCount) {
  VornDCreateRedPoint(5, "redPointItem", *Stage::get().scene(), 300, 400);
  EXPECT_FALSE(isShown("Image_badge"));
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE", {{"type", 5}, {"count", 120}});
  // A count for another type must leave this badge alone; if it were taken for type 5, the 0 would
  // replace the 120.
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE", {{"type", 6}, {"count", 0}});
  EXPECT_TRUE(isShown("Image_badge"));
  EXPECT_EQ(text("Image_badge"), "99+");
}

}  // namespace
