/*
 * Follows treasures through the three tabs of the alliance's store house: those on offer, the
 * player's own digs, and the allies' treasures to help with. The number given to open() picks the
 * tab, and without one the first appears. Tests shape the stored "allianceTreasures" record or the
 * time of joining, then act through the screen or the controller, and compare texts, lists and the
 * player's gold. Much depends on time: clock_.step() jumps ahead, and the step() after it runs the
 * game so that an open page can react.
 */
#include "app/common/rules/calendar.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/game/alliance/allianceTreasure/allianceStoreHouseView.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/records.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"

class AllianceStoreHouseViewTest : public ClientTest {
 protected:
  allianceTreasureCtrl& treasures() { return module<allianceTreasureCtrl>(); }
  // Rows share the node name Button_box, so the treasure's name decides which one is meant. The
  // second afterwards gives the answer time to arrive and the rows time to move.
  void press(std::string_view treasure) {
    tap(beside(treasure, "Button_box"));
    step(1);
  }
};

TEST_F(AllianceStoreHouseViewTest, ATreasureGoesItsWholeWay) {
  open("allianceStoreHouseView");
  step(0.5);
  const double gold = playerGoods::count(1001), owned = playerGoods::count(200102);
  press("Forester's Chest");
  EXPECT_TRUE(reads("for 30 gold"));
  tap("OK");
  step(1);
  EXPECT_EQ(playerGoods::count(1001), gold - 30);
  EXPECT_EQ(treasures().getLeftChance(), 3);
  step(4);
  EXPECT_FALSE(reads("Forester's Chest"));

  tap("Button_myTreasure");
  step(0.5);
  EXPECT_TRUE(reads("Haruka helped.") == false) << "that treasure is open already";
  press("Traveller's Chest");  // ready to be collected
  EXPECT_FALSE(reads("Traveller's Chest"));
  // Each treasure collected leaves the list: three remain here, two after the Merchant's Chest.
  EXPECT_EQ(treasures().getDigList().size(), 3);
  clock_.step(3 * 3600);
  // Makes the open tab draw its rows again after the jump in time.
  VornDSendMessage("MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH");
  step(1);
  EXPECT_TRUE(reads("Open!"));
  press("Merchant's Chest");
  EXPECT_EQ(treasures().getDigList().size(), 2);
  EXPECT_EQ(playerGoods::count(200102), owned);
}

TEST_F(AllianceStoreHouseViewTest, CallsForHelpAreReadInTheAlliancesChat) {
  // The new calls for help: who called, and the treasure's id.
  auto called = [this] {
    // Calls reach the chat a moment after what caused them, so the game has to run before they are
    // gathered.
    step(1);
    std::vector<std::pair<long long, int>> calls;
    for (const Table& message : sent("MESSAGE_CHAT_SERVER_NEW_MESSAGE")) {
      const Value line = message["data"][1], content = line["content"];
      // Keeps calls for help in this one chat set, and drops other messages and other sets.
      if (message["chatDataSet"] == gChatSet::TOTAL &&
          content["chatSysMsgType"] == gChatSysMsgType::alliance_treasure)
        calls.emplace_back((long long)line["from"].num(), content["values"]["teasureID"].integer());
    }
    // Without this the next use would return the earlier calls again.
    forget();
    return calls;
  };
  open("allianceStoreHouseView", {2});
  press("Merchant's Chest");
  EXPECT_EQ(called(), (std::vector<std::pair<long long, int>>{{ownUid(), 6004}}));

  // With the help list empty, the one treasure found in it two hours later must be new, and its
  // call in the chat has to name the same owner and treasure.
  records("allianceTreasures").set("help", Table());
  clock_.step(2 * 3600);
  step(1);
  ASSERT_EQ(treasures().getHelpList().size(), 1);
  const Treasure theirs = treasures().getHelpList()[1];
  EXPECT_EQ(called(), (std::vector{std::pair(theirs.ownUid(), theirs.teasureID())}));
}

TEST_F(AllianceStoreHouseViewTest, HelpersCollectBeforeTheyHelpAgain) {
  open("allianceStoreHouseView", {3});
  step(0.5);
  EXPECT_TRUE(reads("Helps left: 3"));
  // An uncollected reward blocks further help, so this press brings just the reminder. Collecting
  // from the Forester's Chest clears the way, and the same press then uses one of the three helps.
  press("Merchant's Chest");
  EXPECT_TRUE(reads("Collect your reward for helping first."));
  tap("OK");
  step(1);
  press("Forester's Chest");
  EXPECT_EQ(treasures().getHelpRewardCount(), 0);
  press("Merchant's Chest");
  EXPECT_TRUE(reads("Helps left: 2"));
  press("Merchant's Chest");  // asks whether to pay gold; the price falls with time
  EXPECT_TRUE(reads("Finish your help now"));
  // Read before paying, because the status changes once the help is finished.
  const auto help = treasures().getHelpDigStatus(1200373, 3);
  const double gold = playerGoods::count(1001);
  tap("OK");
  step(1);
  // The price shrinks with the time left: a full price of 40 gold with 1800 of 3600 seconds to go
  // costs 20. The tolerance of 1 allows for rounding and for the seconds that pass.
  EXPECT_NEAR(gold - playerGoods::count(1001), help.gold * help.time / help.totalTime, 1);
  EXPECT_EQ(treasures().getHelpRewardCount(), 1);
}

TEST_F(AllianceStoreHouseViewTest, APlayerWhoWaitsUntilHelpIsCheaperPaysTheLowerPrice) {
  open("allianceStoreHouseView", {3});
  step(0.5);
  press("Forester's Chest");
  press("Merchant's Chest");
  press("Merchant's Chest");
  ASSERT_TRUE(reads("Finish your help now"));
  const double asked = treasures().getHelpDigStatus(1200373, 3).gold;
  // Five gold short of the price first asked. With half the time gone the price has fallen by
  // about half, so if 40 was asked, the player's 35 now cover some 20. The open question must
  // charge the new price and not the old one.
  LordBase(records("lordInfo")["base"]).gold(asked - 5);
  clock_.step(treasures().getHelpDigStatus(1200373, 3).time / 2);
  step(1);
  tap("OK");
  step(1);
  EXPECT_FALSE(reads("short"));
  EXPECT_EQ(treasures().getHelpRewardCount(), 1);
}

TEST_F(AllianceStoreHouseViewTest, TheLastSecondsOfAHelpStillCostWhatTheyAreOfferedFor) {
  open("allianceStoreHouseView", {3});
  step(0.5);
  press("Forester's Chest");
  press("Merchant's Chest");
  clock_.step(treasures().getHelpDigStatus(1200373, 3).time - 5);
  step(1);
  // Five seconds before the end the price is down to its last gold. The button and the charge
  // below must agree on 1, so rounding may not bring either to zero.
  EXPECT_EQ(text(beside("Merchant's Chest", "Text_gold")), "1");
  const double gold = playerGoods::count(1001);
  press("Merchant's Chest");
  tap("OK");
  step(1);
  EXPECT_EQ(gold - playerGoods::count(1001), 1);
}

// After the first tap the next row moves up under the finger.
TEST_F(AllianceStoreHouseViewTest, APlayerWhoCollectsARewardWithTwoTapsHelpsNobodyUnasked) {
  for (double late : {0.0, 0.3}) {
    begin();
    Table help = records("allianceTreasures")["help"].table();
    // Moves the last entry to the top of the help list, so that another row follows it and can
    // slide under the finger.
    const Value opened = help.remove(help.size());
    help.insert(1, opened);
    open("allianceStoreHouseView", {3});
    step(0.5);
    const Node& collect = beside("Forester's Chest", "Button_box");
    // The spot is fixed before the first tap, since the row and its button go once the reward is
    // collected.
    const Point at = collect.toWorld(Point{collect.width() / 2, collect.height() / 2});
    replies({.seconds = late});
    for (int i = 0; i < 2; ++i) {
      tapAt(at);
      // Waits 0.2 seconds longer than the answer takes, so in both rounds the second tap falls
      // just after the answer, while the rows are changing.
      step(late + 0.2);
    }
    EXPECT_FALSE(reads("Forester's Chest")) << late;
    EXPECT_FALSE(treasures().isHelping()) << late;
    step(1);
    // A second later the same spot must work again: the pause after collecting may not swallow a
    // tap that is meant.
    tapAt(at);
    step(1);
    EXPECT_TRUE(treasures().isHelping()) << late;
  }
}

TEST_F(AllianceStoreHouseViewTest, NewMembersWaitAnHour) {
  open("allianceStoreHouseView/locked");
  step(0.5);
  tap("Button_lock");
  EXPECT_TRUE(reads("You can dig an hour after joining."));
  tap("Button_myTreasure");
  step(0.5);
  tap("Button_find");
  step(0.5);
  EXPECT_TRUE(isShown("Button_lock"));
  // The badge sits on the button of the help tab, so it can be watched while another tab is open.
  const Node& badge = node("Button_helpList").at("Sprite_green");
  // The two steps enclose the end of the hour: about 2982 seconds after the opening the badge is
  // still hidden, about 3002 seconds after it, it shows.
  clock_.step(2980);
  step(1);
  EXPECT_FALSE(badge.isVisible());
  step(20);
  EXPECT_TRUE(badge.isVisible());
}

TEST_F(AllianceStoreHouseViewTest, EachTabOpensAsANewMembersHourEnds) {
  for (int tab : {1, 2, 3}) {
    begin();
    // 3590 of the 3600 seconds have passed, so the notice is still there after one second and must
    // be gone eleven seconds later, without the tab being opened again.
    module<memberMgr>().getOwnMember().minfo().joinTime(clock_.time() - 3590);
    open("allianceStoreHouseView", {tab});
    step(1);
    EXPECT_TRUE(isShown("Text_join1hour")) << tab;
    step(11);
    EXPECT_FALSE(isShown("Text_join1hour")) << tab;
    EXPECT_TRUE(reads("Forester's Chest")) << tab;
  }
}

TEST_F(AllianceStoreHouseViewTest, TabsAnswerThoughTheListChangedWhileARowLeft) {
  open("allianceStoreHouseView");
  step(0.5);
  // The list loses its first treasure behind the screen's back. Both messages then arrive with no
  // step between them, so the second finds the row still on its way out. The tabs must not stay
  // blocked by that.
  treasures().getTreasureList().table.remove(1);
  VornDSendMessage("MESSAGE_ALLIANCE_STORE_DIG_REFRESH");
  VornDSendMessage("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH");
  step(0.5);
  tap("Button_myTreasure");
  step(0.5);
  EXPECT_TRUE(isShown("Text_mineTips"));
}

TEST_F(AllianceStoreHouseViewTest, EachTabBeginsAtItsTop) {
  Table dug = records("allianceTreasures")["dug"].table();
  // Makes the list of finds long enough to scroll. Each copy is deep, so that the entries don't
  // share one record.
  for (int i = 0; i < 3; ++i) dug.push(dug[2].table().deepCopy());
  open("allianceStoreHouseView");
  step(0.5);
  drag(node("Size_ScrollView_list"), {0, 500});
  step(2);
  tap("Button_myTreasure");
  step(0.5);
  press("Traveller's Chest");
  // The press reaches the Traveller's Chest only if the new tab hasn't kept the scroll position of
  // the first. No reward left to collect proves that it did.
  EXPECT_EQ(treasures().getDigRewardCount(), 0);
}

TEST_F(AllianceStoreHouseViewTest, APlayerWhoScrollsWhileTreasuresAreReplacedSeesThemAll) {
  begin({.height = 853});
  open("allianceStoreHouseView");
  step(0.5);
  // isRefresh makes the rows turn over, and the drag comes two seconds into that. A row passed
  // over in the exchange would be missing below.
  VornDSendMessage("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"isRefresh", true}});
  step(2);
  drag(node("Size_ScrollView_list"), {0, 300});
  step(3);
  press("Knight's Chest");
  EXPECT_TRUE(reads("Dig up this treasure for 30 gold?"));
}

TEST_F(AllianceStoreHouseViewTest, LongCaptionsLeaveThePriceOnItsButton) {
  begin({.language = "de"});
  open("allianceStoreHouseView/helped");
  step(0.5);
  // Both texts are measured against the button's left and right edges, in a language whose
  // captions are longer.
  const Rect button = beside("Händlertruhe", "Button_box").worldBox();
  for (const char* part : {"Text_open", "Text_gold"}) {
    const Rect box = beside("Händlertruhe", part).worldBox();
    EXPECT_GE(box.x, button.x) << part;
    EXPECT_LE(box.right(), button.right()) << part;
  }
}

// An open page shows what becomes available, without having to be opened again.
TEST_F(AllianceStoreHouseViewTest, WhatOpensCanBeCollectedAtOnce) {
  open("allianceStoreHouseView", {2});
  step(1.1);
  EXPECT_EQ(text(beside("Forester's Chest", "Button_box")), "Call for help");
  clock_.step(41 * 60);
  step(1.5);
  press("Forester's Chest");
  EXPECT_EQ(treasures().getDigList().size(), 2);
  // Newer treasures have higher indexes. The test sends no message here, so the list has to be
  // replaced by the passing of time alone.
  const int newest = treasures().getTreasureList()[1].index();
  clock_.step(3 * 3600);
  step(1.5);
  EXPECT_GT(treasures().getTreasureList()[1].index(), newest);
}

// A player who answers an outdated question could pay gold for nothing.
TEST_F(AllianceStoreHouseViewTest, QuestionsGoWithWhatTheyAreAbout) {
  // Puts the next free dig a day away, so that digging costs gold and the question about it
  // appears.
  records("allianceTreasures").set("freeTime", serviceFunctions::systemTime() + 86400);
  open("allianceStoreHouseView");
  step(0.5);
  tap("Button_helpList");
  step(0.5);
  press("Forester's Chest");
  press("Merchant's Chest");
  press("Merchant's Chest");
  EXPECT_TRUE(reads("Finish your help now"));
  // By now the help has ended by itself, and there is nothing left to pay for.
  clock_.step(2 * 3600);
  step(1.5);
  EXPECT_FALSE(reads("Finish your help now"));
  open("allianceStoreHouseView");
  step(0.5);
  for (auto [button, question] : {std::pair{"Button_box", "Dig up this treasure for 30 gold?"},
                                  {"Button_fresh", "Look for new treasures for 50 gold?"}}) {
    tap(button);
    // A mere refresh leaves the offered treasures in place, so the question must stay. Only when
    // the clock reaches their replacement below does it lose its subject and go.
    VornDSendMessage("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH");
    step(0.5);
    EXPECT_TRUE(reads(question));
    clock_.step(treasures().getNextAutoRefreshTime());
    step(4);
    EXPECT_FALSE(reads(question));
  }
}

TEST_F(AllianceStoreHouseViewTest, NoGoldIsAskedForOnceTheNextDigIsFree) {
  // The question appears about 1.5 seconds after this, while the dig still costs gold. Three
  // seconds later the free one is due and the question has to close.
  records("allianceTreasures").set("freeTime", serviceFunctions::systemTime() + 3);
  open("allianceStoreHouseView");
  step(0.5);
  press("Forester's Chest");
  EXPECT_TRUE(reads("Dig up this treasure for 30 gold?"));
  step(3);
  EXPECT_FALSE(reads("Dig up this treasure for 30 gold?"));
}

// The last dig is still unanswered when the next free one would be due.
TEST_F(AllianceStoreHouseViewTest, NoFreeDigIsOfferedToWhoHasNoneLeft) {
  records("allianceTreasures").set("leftChance", 1);
  // The clock passes this moment during the 12 seconds below. The unanswered dig has already used
  // up the one that was left, so the free time alone must not bring back the offer.
  records("allianceTreasures").set("freeTime", serviceFunctions::systemTime() + 10);
  open("allianceStoreHouseView");
  step(0.5);
  press("Forester's Chest");
  replies({.isAnswerLost = true});
  tap("OK");
  step(12);
  EXPECT_TRUE(reads("Digs left: 0"));
  EXPECT_FALSE(reads("Dig free"));
}

// The player asks for new treasures just when free ones are due, and the free ones come before the
// server gets the request.
TEST_F(AllianceStoreHouseViewTest, NewTreasuresThatComeByThemselvesCostNothing) {
  const double gold = playerGoods::count(1001);
  // Free treasures are due from this moment, while the request needs two seconds for its answer,
  // so they come first.
  clock_.step(treasures().getNextAutoRefreshTime());
  const InGame game(*this);
  replies({.seconds = 2});
  treasures().reqReFresh();
  step(3);
  // A countdown above zero shows that the replacement has happened and the next one is being
  // waited for.
  EXPECT_GT(treasures().getNextAutoRefreshTime(), 0);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH").size(), 1u) << "the rows turn over once";
  EXPECT_EQ(playerGoods::count(1001), gold);
}

// On a slow network the player leaves after the first tap, and comes back before its answer.
TEST_F(AllianceStoreHouseViewTest, APlayerWhoIsOfferedTwoFreeDigsPaysForNeither) {
  records("allianceTreasures").set("freeTime", 0);
  const double gold = playerGoods::count(1001);
  // A copy of the offer as the player first saw it, since the first dig may change the list before
  // the second index is read.
  const List<Treasure> offer = treasures().getTreasureList().table.deepCopy();
  const InGame game(*this);
  replies({.seconds = 2});
  // Both requests leave before the first answer, each in the belief that the dig is free. One may
  // count, which leaves three digs, and the other has to be turned down without taking gold.
  for (int i : {1, 2}) treasures().reqDig(offer[i].index());
  step(3);
  EXPECT_EQ(treasures().getLeftChance(), 3);
  EXPECT_EQ(playerGoods::count(1001), gold);
}

TEST_F(AllianceStoreHouseViewTest, ATreasureThatNobodyHelpsWithOpensInItsOwnTime) {
  open("allianceStoreHouseView", {3});
  step(0.5);
  EXPECT_TRUE(reads("Wei_Zhang"));  // his treasure opens within 4 hours
  clock_.step(4 * 3600);
  step(1.2);
  EXPECT_FALSE(reads("Wei_Zhang"));
  EXPECT_TRUE(reads("Jiho_P")) << "his reward waits for the player";
}

TEST_F(AllianceStoreHouseViewTest, AMemberWhoWasExpelledNeedsNoMoreHelp) {
  // Makes the player the leader, who may expel members.
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  open("allianceStoreHouseView", {3});
  step(1.1);
  for (const Treasure& treasure : treasures().getHelpList())
    module<allianceMgr>().reqExpelMember(treasure.ownUid());
  step(1.1);
  EXPECT_FALSE(reads("Wei_Zhang"));
  EXPECT_TRUE(reads("Jiho_P")) << "his reward waits for the player";
}

TEST_F(AllianceStoreHouseViewTest, ANewDayBringsHelpsToWhoeverWaitsForIt) {
  records("allianceTreasures").set("helpCount", 0);
  open("allianceStoreHouseView", {3});
  step(0.5);
  EXPECT_TRUE(reads("Helps left: 0"));
  // Jumps to the end of the day with the page open. The helps have to come back without the tab
  // being opened again.
  clock_.step(VornDTodayLeftSeconds());
  step(1.2);
  EXPECT_TRUE(reads("Helps left: 3"));
}

TEST_F(AllianceStoreHouseViewTest, APlayerWhoseFindsPileUpCollectsThemFirst) {
  Table dug = records("allianceTreasures")["dug"].table();
  // Eight more finds that are ready, numbered 101 to 108. Each is a deep copy, or setting the
  // index of one would change the others too.
  const Table ready = dug[1].table().deepCopy();
  for (int i = 1; i <= 8; ++i) {
    dug.push(ready.deepCopy());
    dug[dug.size()].table().set("index", 100 + i);
  }
  open("allianceStoreHouseView");
  step(0.5);
  press("Forester's Chest");
  EXPECT_TRUE(reads("Treasures wait for you."));
  tap("OK");
  step(0.5);
  // OK leads to the tab with the player's own finds, where they can be collected.
  EXPECT_TRUE(isShown("Text_mineTips"));
}
