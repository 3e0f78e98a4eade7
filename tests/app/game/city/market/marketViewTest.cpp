#include <cmath>

#include "app/common/language/timeText.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/cityResources.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

class MarketViewTest : public ClientTest {
 protected:
  void write(std::string_view resource, std::string_view count) {
    auto& field = static_cast<TextField&>(beside(resource, "TextField_count"));
    field.openKeyboard();
    field.setText(count);
    field.closeKeyboard();
  }
  std::string count(std::string_view resource) {
    return static_cast<TextField&>(beside(resource, "TextField_count")).text();
  }
  void targetLevel(int level) {
    VornDSendMessage(
        "MESSAGE_MARKET_GETUSERINFO",
        {{"data",
          Table{{"nickName", "Ally"}, {"x", 400}, {"y", 396}, {"id", 1}, {"level", level}}}});
  }
};

TEST_F(MarketViewTest, ASmallCityTakesNoIron) {
  open("marketView");
  step(0.5);
  for (auto [level, iron, mithril] :
       {std::tuple{9, true, true}, {10, false, true}, {15, false, false}}) {
    targetLevel(level);
    EXPECT_FALSE(beside("Food", "Panel_lock").isShown());
    EXPECT_EQ(beside("Iron", "Panel_lock").isShown(), iron) << level;
    EXPECT_EQ(beside("Mithril", "Panel_lock").isShown(), mithril) << level;
  }
}

// While the ally's level is unknown, the player isn't told that it is too low.
TEST_F(MarketViewTest, GoodsWaitForTheAlly) {
  replies({.isLost = true});
  open("marketView");
  step(1);
  EXPECT_FALSE(beside("Food", "Slider_count").isShown());
  EXPECT_FALSE(reads("too small"));
  targetLevel(9);
  EXPECT_TRUE(beside("Iron", "Text_lock").isShown());
}

// The server asks the player to wait a moment, so waiting must help.
TEST_F(MarketViewTest, OpensAMomentAfterTheServerWasTooBusy) {
  replies({.refusal = gErrDef::ERR_REQ_FREQUENTLY});
  open("marketView");
  step(1);
  EXPECT_TRUE(reads("Please wait a moment."));
  EXPECT_FALSE(beside("Food", "Slider_count").isShown());
  step(3);
  EXPECT_FALSE(reads("Please wait a moment.")) << "The market asks again, not the player.";
  replies({});
  step(6);
  EXPECT_TRUE(beside("Food", "Slider_count").isShown());
}

TEST_F(MarketViewTest, TheLoadIsSharedAndTaxed) {
  open("marketView");  // the carts hold 300,000, and the tax is 18 percent
  step(0.5);
  targetLevel(30);
  EXPECT_FALSE(static_cast<Button&>(node("Button_trade")).isEnabled());
  write("Iron", "40000");
  EXPECT_EQ(text("Text_loadValue"), "240,000/300,000");
  EXPECT_EQ(text(node("Node_res1004").at("Text_count")), "32,800");
  write("Food", "1,000,000");
  EXPECT_EQ(count("Food"), "60,000") << "as much as there is room for";
  tap(beside("Food", "Button_sub"));
  EXPECT_EQ(count("Food"), "59,999");
  write("Iron", "none");
  EXPECT_EQ(count("Iron"), "0");
  EXPECT_EQ(text("Text_loadValue"), "59,999/300,000");
  queues::shorten(gQueueTypeDef::free_build_queue, 86400);  // ends the market's upgrade
  step(0.1);
  EXPECT_EQ(text("Text_loadValue"), "59,999/325,000");
  EXPECT_EQ(text("Text_taxValue"), "17%");
}

TEST_F(MarketViewTest, TheZeroDoesntJoinWhatIsWritten) {
  open("marketView");
  step(0.5);
  targetLevel(30);
  auto& field = static_cast<TextField&>(beside("Food", "TextField_count"));
  const Point middle = field.toWorld({field.width() / 2 - 8, field.height() / 2});
  tapAt(middle);  // puts the cursor before the zero
  field.insert("1000");
  field.closeKeyboard();
  EXPECT_EQ(count("Food"), "1,000");
}

TEST_F(MarketViewTest, WhatThePlayerLacksCannotBeSent) {
  playerGoods::pay(gIDDef::FOOD, std::floor(playerGoods::count(gIDDef::FOOD)));
  open("marketView");
  step(0.5);
  targetLevel(30);
  drag(beside("Food", "Slider_count"), {60, 0});
  EXPECT_EQ(count("Food"), "0");
  EXPECT_EQ(text("Text_loadValue"), "0/300,000");
}

// The carts have room for less than one percent of the player's food, the slider's smallest step.
TEST_F(MarketViewTest, ASliderPulledBackSendsNothing) {
  open("marketView");
  step(0.5);
  targetLevel(30);
  write("Wood", "297,000");
  drag(beside("Food", "Slider_count"), {60, 0});
  EXPECT_EQ(count("Food"), "3,000");
  drag(beside("Food", "Slider_count"), {-400, 0});
  EXPECT_EQ(count("Food"), "0");
  EXPECT_EQ(text("Text_loadValue"), "297,000/300,000");
}

TEST_F(MarketViewTest, WhatWasSpentMeanwhileCannotBeSent) {
  open("marketView");
  step(0.5);
  targetLevel(30);
  write("Food", "4,000");
  playerGoods::pay(gIDDef::FOOD, std::floor(gGetNormalRes(gIDDef::FOOD)) - 2000);
  step(0.5);
  EXPECT_EQ(count("Food"), thousandsText(std::floor(gGetNormalRes(gIDDef::FOOD))));
  EXPECT_EQ(text("Text_loadValue"), count("Food") + "/300,000");
}

TEST_F(MarketViewTest, ResourcesGoOutOnce) {
  // Of 1,000 sent, the ally receives 820.
  for (auto [room, isTooMuch] : {std::pair{819, true}, {820, false}}) {
    begin();
    open("marketView");
    step(0.5);
    targetLevel(30);
    write("Food", "1000");
    VornDSendMessage("MESSAGE_MARKET_REQ_OTHERINFO_BACK",
                     {{"err", gErrDef::Err_None}, {"leftCanGetRes", Table{{"1002", room}}}});
    const double food = playerGoods::count(gIDDef::FOOD);
    const auto marches = [] { return module<kingdomMapCtrl>().kingdomMapCell.ownMarches(); };
    const int before = marches().size();
    const std::string way = text("Text_time");
    if (isTooMuch) {
      tap("Button_trade");
      EXPECT_TRUE(reads("the rest would be lost"));
      tap("Button_no");
      step(0.5);
      EXPECT_EQ(marches().size(), before);
    }
    tap("Button_trade");
    if (isTooMuch) tap("Button_yes");
    step(0.5);
    ASSERT_EQ(marches().size(), before + 1) << room;
    EXPECT_TRUE(reads("Your resources are on their way."));
    const MarchQueue march = marches()[before + 1];
    EXPECT_TRUE(march.isHeadingFor(400, 396));
    EXPECT_EQ(way, VornDConvertSecondToString(march.moveTime()));
    EXPECT_NEAR(playerGoods::count(gIDDef::FOOD), food - 1000, 10);
    EXPECT_FALSE(isShown("Button_trade"));
  }
}

// Until the first carts' answer arrives, the market still counts their goods as available.
TEST_F(MarketViewTest, SecondCartsLeaveWhatIsProtected) {
  const double stored = gGetSafeRes(gIDDef::FOOD);
  playerGoods::gain(gIDDef::FOOD, stored + 120000 - playerGoods::count(gIDDef::FOOD));
  for (const char* food : {"100,000", "90,000"}) {
    replies({});
    open("marketView");
    step(0.5);
    targetLevel(30);
    write("Food", food);
    replies({.seconds = 3});
    tap("Button_trade");
  }
  step(4);
  EXPECT_TRUE(reads("You don't have enough resources."));
  EXPECT_NEAR(playerGoods::count(gIDDef::FOOD), stored + 20000, 10);
}

TEST_F(MarketViewTest, AMemberWhoHasLeftTheAllianceMeanwhileIsSentNothing) {
  constexpr long long kOla = 1200487;
  for (const char* screen : {"marketView", "reinforcementsMsgBox"}) {
    begin();
    const int type = worldMapDefine::worldMapTipButtonType_shibingYuabzhu;
    open(screen, {Table{{"uid", kOla}, {"dispatchType", type}}});
    step(0.5);
    module<allianceMgr>().reqExpelMember(kOla);
    const auto marches = [] { return module<kingdomMapCtrl>().kingdomMapCell.ownMarches().size(); };
    const int before = marches();
    if (screen == std::string_view("marketView")) {
      write("Food", "1000");
      tap("Button_trade");
    } else {
      tap("Button_send");
      step(0.5);
      tap("March");
    }
    step(0.5);
    EXPECT_TRUE(reads("That player isn't in your alliance.")) << screen;
    EXPECT_EQ(marches(), before) << screen;
  }
}

TEST_F(MarketViewTest, CartsThatNeverLeftAreTold) {
  open("marketView");
  step(0.5);
  targetLevel(30);
  write("Food", "1000");
  replies({.isLost = true});
  tap("Button_trade");
  step(31);
  EXPECT_TRUE(reads("No answer"));
}
