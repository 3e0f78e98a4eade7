/*
 * Checks the helpers that compare a price with what the player owns and, when it falls short, lead
 * on to the store, the platform's page or some advice. Part of the tests call a check directly and
 * read its result and the screen. The others run a whole flow inside a small outer tab, whose last
 * step must be reached with the right outputs however the flow's panel goes away.
 */
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/utilText.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/purchaseFlows.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/state/base/records.h"
#include "app/state/city/buildLogic.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"
#include "engine/system/json.h"

namespace {

// Asked afresh at each call, so gold() and gold() + 1 mark the exact edge between enough and one
// short.
double gold() { return module<lordInfoCtrl>().getBaseInfo().gold(); }

}  // namespace

TEST_F(ClientTest, MissingGoldLeadsToTheStore) {
  EXPECT_TRUE(VornDEnoughGold(gold()));
  // The flag keeps the check silent: it answers no and opens nothing, while the same call without
  // it brings up the box with "Get More".
  EXPECT_FALSE(VornDEnoughGold(gold() + 1, true));
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), nullptr);
  EXPECT_FALSE(VornDEnoughGold(gold() + 1));
  EXPECT_TRUE(reads("You are ")) << testing::PrintToString(texts());
  EXPECT_TRUE(isShown("图片2"));  // the coin in the text
  tap("Get More");
  step(1);
  EXPECT_TRUE(isShown("Top_Size_ScrollView_packs"));
  EXPECT_TRUE(reads("Handful of Gold"));
}

// The player has gone from the store to a rally, and lacks gold there. "Get More" leads back to the
// store that is already open.
TEST_F(ClientTest, MissingGoldLeadsToAStoreThatLiesBelowOtherScreens) {
  open("rechargeGiftViewV4");
  open("allianceWarRallyView");
  step(0.5);
  VornDEnoughGold(gold() + 1);
  tap("Get More");
  step(0.5);
  EXPECT_TRUE(reads("Handful of Gold"));
  // The two panels are the store and the rally. A second store on top would make three, and
  // closing it would not lead straight back to the rally.
  EXPECT_EQ(VornDPanelManager().size(), 2u) << "there is one store";
  tap("Button_close");
  step(0.5);
  EXPECT_TRUE(reads("Alliance war"));
}

TEST_F(ClientTest, TheStoreTurnsToThePageThatFits) {
  // isAtTop tells whether the pack at the top of the first page may be seen along with the
  // expected one. A giftId goes before the pageType: 8103 with page 1 shows "Captain's Pack" and
  // no longer "Handful of Gold".
  struct {
    Table options;
    const char* pack;  // the pack that is visible then
    bool isAtTop = false;
  } cases[] = {{{}, "Handful of Gold", true},
               {{{"pageType", 1}}, "Handful of Gold", true},
               {{{"pageType", 2}}, "Builder's Pack"},
               {{{"pageType", 3}}, "Today's Special"},
               {{{"giftId", 8103}, {"pageType", 1}}, "Captain's Pack"},
               {{{"shouTuiGiftId", 8104}}, "Spring Pack"}};
  for (auto& c : cases) {
    // An open store would be used again, so it is removed to let each case start from a new one.
    VornDRemoveAllPanelFromManager();
    step(0.1);
    VornDShowRechargeGiftViewV3(3, c.options);
    step(0.5);
    EXPECT_TRUE(reads(c.pack));
    EXPECT_EQ(reads("Handful of Gold"), c.isAtTop) << c.pack;
  }
  VornDRemoveAllPanelFromManager();
  step(0.1);
  // For a gift that the store doesn't hold, a notice appears and no store opens behind it.
  VornDShowRechargeGiftViewV3(3, {{"giftId", 999}});
  EXPECT_FALSE(VornDSearchPanelFromManagerByName("rechargeGiftViewV4"));
  EXPECT_TRUE(reads("no longer on sale"));
}

TEST_F(ClientTest, RegionalCurrencyIsSpentOnlyWhenThePlayerAgrees) {
  LordBase(records("lordInfo")["base"]).thirdCash(900);
  int bought = 0;
  // 1000 is more than the 900 owned, so this box only tells of the low balance. A price of exactly
  // 900 can be paid, and then the callback runs on "OK" alone.
  VornDComfirmConsumeThirdCash(1000, [&] { ++bought; });
  EXPECT_TRUE(reads("balance is too low"));
  tap("Cancel");
  step(1);
  VornDComfirmConsumeThirdCash(900, [&] { ++bought; });
  tap("Cancel");
  step(1);
  EXPECT_EQ(bought, 0);
  VornDComfirmConsumeThirdCash(900, [&] { ++bought; });
  tap("OK");
  EXPECT_EQ(bought, 1);
}

TEST_F(ClientTest, RegionalCurrencyIsBoughtOnThePlatformsPage) {
  FakeNative phone;
  userSDKManager::isSDKLogin = true;
  EXPECT_FALSE(VornDEnoughThirdCash(1e9));
  tap("Button_yes");
  // The flag is static and outlives the test, so it is set back before the assertions: a failing
  // ASSERT would leave the function at once and pass the flag on to later tests.
  userSDKManager::isSDKLogin = false;
  ASSERT_EQ(phone.sdkCalls().size(), 1u);
  EXPECT_TRUE(phone.sdkCalls()[0].name.ends_with("openSDKLink"));
  std::string query = "user_id=" + std::to_string(module<gametop>().getPlayerID());
  EXPECT_NE(json::write(phone.sdkCalls()[0].arguments).find(query), std::string::npos);
}

TEST_F(ClientTest, ChecksAnswerFromWhatThePlayerOwns) {
  EXPECT_EQ(VornDEnoughRes(gIDDef::GOLD, 50).count, gold());
  EXPECT_FALSE(VornDEnoughSpar(0));
  EXPECT_FALSE(VornDEnoughCurrencyForBagShop({}, 0));
  // Five advanced badges are within reach and six are not, and the refusal names that limit.
  EXPECT_TRUE(VornDEnoughWarBadge(5, gBadgeItemID::ADVANCED_BADGE_ID));
  EXPECT_FALSE(VornDEnoughWarBadge(6, gBadgeItemID::ADVANCED_BADGE_ID));
  EXPECT_TRUE(reads("at most 5 advanced"));
  EXPECT_FALSE(VornDJudgeResOrItem(Value("1002")));
  EXPECT_TRUE(VornDJudgeResOrItem(706524));

  // The text is read as pairs of id and count. The 102 at the end has no count, so a single entry
  // comes out, with id 101 and num 5.
  Table texts = VornDArrary2Table("101,5,102");
  EXPECT_TRUE(texts.size() == 1 && texts[1]["id"] == "101" && texts[1]["num"] == "5");
  Table flat = Table::list({"101", 5, 102});
  EXPECT_EQ(VornDIntArr2FormatTable(flat)[1]["id"], 101);
  // When an id occurs twice the later count replaces the earlier one: 7 ends up with 2, not with
  // the sum 3.
  EXPECT_EQ(VornDIntArr2Table(Table::list({7, 1, 7, 2}))[7], 2);
}

TEST_F(ClientTest, WithoutAMarchLeftAdviceIsGiven) {
  records("vip").set("point", vipLocalData::pointsOfLevel(3));
  // Fills up to the total that the rules give instead of a fixed number of marches, so the test
  // holds for whatever the VIP level set above allows. A dispatch that didn't raise the count
  // would keep this loop running for ever.
  while (module<kingdomMapCtrl>().getDispatchQueueCount() < buildLogic::getExpQueueCount().total)
    module<kingdomMapCtrl>().dispatch({.toPoint = {400, 400}});
  EXPECT_FALSE(VornDEnoughTroops());
  EXPECT_TRUE(reads("marches are out"));
  EXPECT_TRUE(reads("Research"));
  EXPECT_TRUE(reads("A higher VIP level adds another march"));
  tap("Raise VIP");
  EXPECT_EQ(opened("vipCenterViewV2").size(), 1u);
}

TEST_F(ClientTest, WithoutASecondPasswordTheFlowOffersOne) {
  Table answers;
  // The flow is called under the name "s2", so when it ends control passes to "s3", which finds
  // the outputs in c.v under the names listed in the call.
  auto ask = [&] {
    callTabOnStage({{"s1",
                     [](Context& c) {
                       c.call(tabSecondPwdConfirm(), "s2", {"pwd", "setsUp"});
                     }},
                    {"s3", [&](Context& c) { answers.push(c.v["setsUp"].isTrue()); }}},
                   "ask");
  };
  ask();
  tap("Not Now");
  step(0.1);
  ask();
  tap("Go");
  step(0.1);
  ASSERT_EQ(answers.size(), 2);
  // Tables count from 1: the first answer belongs to "Not Now", the second to "Go".
  EXPECT_FALSE(answers[1].isTrue());
  EXPECT_TRUE(answers[2].isTrue());
}

TEST_F(ClientTest, FlowsWaitForThePlayersDecision) {
  std::string log;
  auto ask = [&](const Tab& tab) {
    callTabOnStage({{"s1", [tab](Context& c) { c.call(tab, "s2", {"answer"}); }},
                    {"s3", [&log](Context& c) { log += tostring(c.v["answer"]) + " "; }}},
                   "ask");
    step(0.5);
  };
  ask(tabBuyBuilderEx(3600));
  VornDCurrentTopPanelFromManager()->onCloseByReturnBtn();
  step(0.5);
  EXPECT_EQ(log, "false ");
  log.clear();
  ask(tabBuyBuilderEx(3600));
  // Nobody presses a button here, the panel is simply taken away. The flow has to notice that as
  // well, or its caller would wait for ever.
  VornDRemoveAllPanelFromManager();
  step(0.5);
  EXPECT_EQ(log, "false ") << "also when the player didn't close it";

  module<settingCtrl>().reqSetSecondaryPassword("123456");
  step(0.1);
  // With a password set, the flow asks for it instead of offering one. Closing that box gives no
  // answer at all, which is written as "nil" behind the "false" still in the log.
  ask(tabSecondPwdConfirm());
  tap("Button_close");
  step(0.5);
  EXPECT_EQ(log, "false nil ");
}

// The box that ends the game blocks all other panels, but must not block their flows.
TEST_F(ClientTest, FlowsGoOnWhenTheirPanelsMayNotOpen) {
  VornDShowMsgBox("The end", "OK", "", {},
                  {.data = {.basePanelPowerValue = POP_WINDOW_POWERVALUE_GAME_EXIT}});
  int ended = 0;
  auto ask = [&](const Tab& tab) {
    callTabOnStage(
        {{"s1", [tab](Context& c) { c.call(tab, "s2"); }}, {"s3", [&ended](Context&) { ++ended; }}},
        "ask");
    step(0.5);
  };
  ask(tabBuildCreateResBuy(10, {}, 1));
  ask(tabBuyBuilderEx(3600));
  // The password flow runs twice, before and after a password exists, because it takes another
  // path each time. With the two purchases that makes four flows that must end.
  ask(tabSecondPwdConfirm());
  module<settingCtrl>().reqSetSecondaryPassword("123456");
  step(0.1);
  ask(tabSecondPwdConfirm());
  EXPECT_EQ(ended, 4);
}

TEST_F(ClientTest, AnEmptyRewardShowsNothing) {
  EXPECT_FALSE(VornDMailGainItems({}));
  EXPECT_FALSE(VornDSpecialItemView(Table::list({Table{{"itemID", 5}}})));
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), nullptr);
}
