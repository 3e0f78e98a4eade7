#include "app/common/rules/calendar.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/realm/contests/battlefields.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/listView.h"
#include "engine/widgets/textField.h"
#include "gameTest.h"

class SendRedPacketTest : public ClientTest {
 protected:
  static constexpr int kGold = 800501, kPaid = 805301, kSecret = 811141;

  void TearDown() override {
    gChatMgrs().reset();  // otherwise the next test reads what was written here
    ClientTest::TearDown();
  }
  void write(std::string_view field, const std::string& words) {
    TextField& input = static_cast<TextField&>(node(field));
    input.openKeyboard();
    input.setText("");
    input.insert(words);
    input.closeKeyboard();
  }
  bool canSend() { return static_cast<Button&>(node("Button_send")).isBright(); }
  double owned(int item) { return module<backpackCtrl>().getItemCount(item); }
  // The last packet that the player gave, as its readers get it.
  static Table given() {
    Value packet;
    for (const Value& gift : records("chat")["given"].table().values())
      if (gift["packet"]["sender"].num() == double(ownUid())) packet = gift["packet"];
    const Table line = module<chatDataModuleAPI>().findRedPacket(packet["RID"]).content().table();
    return {{"gold", packet["goldLeft"]},
            {"shares", packet["left"]},
            {"to", packet["type"]},
            {"phrase", line["orderId"]}};
  }
  static constexpr int kToAlliance = 1, kToKingdom = 2;
  // Advances the clock to `hour` o'clock, server time.
  void waitUntil(double hour) {
    const double now = 24 - VornDTodayLeftSeconds() / 3600.0;
    clock_.step((hour > now ? hour - now : hour + 24 - now) * 3600);
    step(0.1);
  }
};

TEST_F(SendRedPacketTest, ThePlayersOwnGoldIsShared) {
  startChat();
  playerGoods::gain(gIDDef::GOLD, 1000);
  const double gold = playerGoods::count(gIDDef::GOLD), packets = owned(kGold);
  open("sendRedPacketNewView", {kGold});
  write("editbox_num", "7");
  EXPECT_EQ(static_cast<TextField&>(node("editbox_num")).text(), "10") << "the least";
  EXPECT_FALSE(canSend());
  write("editbox_gold", "1,200");
  EXPECT_EQ(static_cast<TextField&>(node("editbox_gold")).text(), "1200");
  write("editbox_gold", "300");
  EXPECT_TRUE(canSend());
  tap("Button_kingdom");
  tap("Button_send");
  EXPECT_TRUE(reads("Give 300 gold away?"));
  tap("Confirm");
  step(1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 300);
  EXPECT_EQ(owned(kGold), packets - 1);
  EXPECT_EQ(given()["gold"], 300);
  EXPECT_EQ(given()["shares"], 10);
  EXPECT_EQ(given()["to"], kToKingdom);
  EXPECT_EQ(sent("MESSAGE_ITEM_USE_SUCCESS_RED_PACKET").size(), 1u);
  ASSERT_EQ(opened("chatView").size(), 1u);
  EXPECT_EQ(opened("chatView")[0][0]["chatChannel"], gChatChannel::KINGDOM) << "it lies there";
  EXPECT_FALSE(isShown("editbox_gold"));
}

TEST_F(SendRedPacketTest, NobodyGivesWhatHeHasntWritten) {
  enterBattle(openBattle({.number = 5, .red = 3100, .blue = 3106, .begin = clock_.time()}));
  open("sendRedPacketNewView", {kGold});
  tap("Button_send");
  EXPECT_FALSE(reads("Give 50 gold away?"));
  EXPECT_EQ(static_cast<TextField&>(node("editbox_gold")).text(), "50") << "so much would do";
  tap("Button_send");
  EXPECT_TRUE(reads("Give 50 gold away?"));
}

// If only the answer was lost, the packet is in the chat, and the player isn't told of a loss.
TEST_F(SendRedPacketTest, ARedPacketThatWasNotSentKeepsItsText) {
  playerGoods::gain(gIDDef::GOLD, 1000);
  open("sendRedPacketNewView", {kGold});
  write("editbox_num", "10");
  write("editbox_gold", "300");
  write("editbox_gift", "For the brave");
  for (const ReplyWay& way : {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH},
                              ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}}) {
    ASSERT_EQ(static_cast<TextField&>(node("editbox_gift")).text(), "For the brave");
    replies(way);
    tap("Button_send");
    tap("Confirm");
    step(31);
    EXPECT_EQ(reads("No answer came"), way.isLost);
    step(5);
  }
  EXPECT_FALSE(isShown("editbox_gift")) << "sent, though nobody said so";
}

TEST_F(SendRedPacketTest, APlayerWhoseGoldIsOnItsWayIsNotAskedForMore) {
  open("sendRedPacketNewView", {kGold});
  write("editbox_num", "10");
  write("editbox_gold", "50");
  replies({.seconds = 2});
  tap("Button_send");
  tap("Confirm");
  step(0.7);
  tap("Button_send");
  step(2);
  EXPECT_FALSE(isShown("editbox_gold"));
  EXPECT_FALSE(reads("Give 50 gold away?"));
}

TEST_F(SendRedPacketTest, NobodyGivesWhatTheyLack) {
  playerGoods::pay(gIDDef::GOLD, playerGoods::count(gIDDef::GOLD));
  const double packets = owned(kGold);
  open("sendRedPacketNewView", {kGold});
  write("editbox_num", "10");
  write("editbox_gold", "50");
  tap("Button_send");
  step(0.5);
  EXPECT_FALSE(reads("Give 50 gold away?"));
  EXPECT_EQ(owned(kGold), packets);
}

TEST_F(SendRedPacketTest, ACancelledPurchaseCanBeTriedAgain) {
  paymentManager::start();
  paymentManager::init();
  paymentManager::start2PostGameServer4FinishTransaction();
  paymentManager::dealTrhanWithRelogin();
  step(0.5);
  open("sendRedPacketNewView", {kPaid});
  write("editbox_num", "20");
  tap("Button_gold");
  tap("2,200");
  EXPECT_EQ(text("Button_send"), "US $9.99");
  tap("Button_send");
  step(0.5);
  tap("Cancel");
  step(0.5);
  tap("Button_send");
  step(0.5);
  tap("Buy");
  step(2);
  EXPECT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_ITEM_USE_SUCCESS_RED_PACKET").size(), 1u);
  EXPECT_EQ(given()["gold"], 2200);
  EXPECT_EQ(given()["shares"], 20);
  EXPECT_FALSE(isShown("editbox_num"));
}

TEST_F(SendRedPacketTest, WhatIsAboutToBePaidForCannotBeChanged) {
  open("sendRedPacketNewView", {kPaid});
  write("editbox_num", "20");
  replies({.seconds = 3});
  tap("Button_send");
  step(1);
  tapAt(node("Button_gold").toWorld(Point{20, 20}));
  EXPECT_FALSE(isShown("Panel_Sort_money"));
}

TEST_F(SendRedPacketTest, SecretPacketsHaveTheirHours) {
  const double packets = owned(kSecret);
  for (auto [hour, isOpen] : {std::pair{11, false}, {13, true}, {15, false}, {21, true}}) {
    waitUntil(hour);
    module<activityShowCtrl>().setState(gActivityTimeActivityID::SKYDROPGIFT, gActivityState::OPEN);
    open("sendRedPacketNewView", {kSecret});
    write("editbox_num", "10");
    EXPECT_EQ(canSend(), isOpen) << hour;
    if (isOpen) continue;
    static_cast<TextField&>(node("editbox_num")).setText("");  // an emptied field changes nothing
    tap("Button_send");                                        // tells the player why not
    EXPECT_TRUE(reads("from 12:00 to 14:00"));
    tap("OK");
  }
  tap("Button_send");
  step(1);
  EXPECT_EQ(owned(kSecret), packets - 1);
  EXPECT_EQ(given()["phrase"], 1);

  // The packet holds festival gold, which can be exchanged for gold.
  constexpr int kFestivalGold = redenvelopesCtrl::kFestivalGold;
  const double gold = playerGoods::count(gIDDef::GOLD);
  module<redenvelopesCtrl>().sendGet("given_1");
  const double share = owned(kFestivalGold);
  EXPECT_GT(share, 0);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  module<backpackCtrl>().reqUseItem(kFestivalGold, share);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + share);
}

TEST_F(SendRedPacketTest, ARegionalPriceStaysWithItsForm) {
  FakeNative phone("android");
  phone.answers.set("TargetConfigure.getChannel", "vantix");
  sdkConstSaveTable().clear();
  open("sendRedPacketNewView", {kPaid});
  EXPECT_TRUE(reads(">499<")) << "of the third currency";
  drag(node("sendRedPacketGiftSingle"), {240, 0});
  step(1.5);
  ASSERT_TRUE(isShown("editbox_gold"));
  EXPECT_EQ(text("Button_send"), "Send");
  EXPECT_FALSE(reads(">499<"));
  sdkConstSaveTable().clear();
}

// The edition for Vietnam opens no store, but sends the packet after one question.
TEST_F(SendRedPacketTest, TheRegionalEditionPaysFromTheBalance) {
  FakeNative phone("android");
  phone.answers.set("TargetConfigure.getChannel", "vantix");
  sdkConstSaveTable().clear();
  LordBase(records("lordInfo")["base"]).thirdCash(600);
  for (const bool isLost : {true, false}) {
    open("sendRedPacketNewView", {kPaid});
    write("editbox_num", "20");
    tap("Button_send");
    step(0.5);
    replies({.isLost = isLost});
    tap("OK");
    step(isLost ? 31 : 1);
    EXPECT_FALSE(paymentManager::isInRecharging) << "he may buy more";
    EXPECT_EQ(playerGoods::count(gIDDef::THIRD_CASH), isLost ? 600 : 101);
  }
  EXPECT_EQ(given()["gold"], 1000);
  EXPECT_EQ(given()["shares"], 20);
  EXPECT_FALSE(isShown("editbox_num"));
  EXPECT_EQ(opened("commonRewardGet").size(), 1u) << "the gifts for who gives";
  EXPECT_FALSE(module<rechargeActivityCtrl>().getIsDayFirstRecharge()) << "the gift of the day";
  sdkConstSaveTable().clear();
}

TEST_F(SendRedPacketTest, TheWheelChangesTheForm) {
  open("sendRedPacketNewView", {kGold});
  EXPECT_TRUE(isShown("editbox_gold"));
  drag(node("sendRedPacketGiftSingle"), {-240, 0});
  step(1.5);
  EXPECT_FALSE(isShown("editbox_gold"));
}

TEST_F(SendRedPacketTest, ArrowsPointToTheNextKind) {
  for (const char* language : {"en", "ar"}) {
    begin({.edition = "zym", .language = language});
    open("sendRedPacketNewView", {kGold});
    const Node& next = *static_cast<ListView&>(node("ListView_send")).items()[1];
    const double middle = node("Button_send").toWorld(Point{130, 0}).x;
    EXPECT_FALSE(isShown("FLIP_Button_left"));
    EXPECT_EQ(node("FLIP_Button_right").worldBox().x > middle, next.worldBox().x > middle)
        << language;
    tap("FLIP_Button_right");
    step(1);
    EXPECT_TRUE(isShown("Button_gold"));
  }
}

TEST_F(SendRedPacketTest, TheOlderScreensLeadToTheSame) {
  open("sendRedPacketRechargeView");
  tap("4800");
  tap("Next");
  EXPECT_EQ(text("BitmapFontLabel_gold"), "4800");
  EXPECT_EQ(text("Button_send"), "US $19.99");
}

using PaidPacketTest = GameTest;

TEST_F(PaidPacketTest, WhatTheGiverGetsIsShownAboveTheChat) {
  open("sendRedPacketNewView", {805301});
  TextField& shares = static_cast<TextField&>(node("editbox_num"));
  shares.openKeyboard();
  shares.insert("20");
  shares.closeKeyboard();
  tap("Button_send");
  step(0.5);
  tap("Buy");
  step(2);
  EXPECT_EQ(opened("chatView").size(), 1u);
  const Value gift = module<propCtrl>().getPaidPacketGifts()[1]["itemID"];
  EXPECT_TRUE(reads(itemDesRead::getName(gift)));
}
