/*
 * Drives the friend chest through its views and its controller and checks how it fills, waits,
 * opens and levels up. Most tests tap by node name or visible text, call step to let the client
 * act, then read the chest back from fbTreasureCtrl. Where a certain chest is needed, its record
 * is merged beforehand. Social network answers are fed in by callFromNative or a message, while
 * FakeNative collects the calls going out. An answer counts only after the view that waits for it
 * has been opened.
 */
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/fbTreasureCtrl.h"
#include "app/state/base/records.h"
#include "clientTest.h"
#include "engine/system/json.h"
#include "engine/widgets/textField.h"

namespace {

class FriendChestTest : public ClientTest {
 protected:
  // Asks the controller anew on each call, so an expectation sees the chest as it is after the
  // latest step.
  FriendChest chest() { return module<fbTreasureCtrl>().getData(); }
};

TEST_F(FriendChestTest, HelpingFriendsFillsItAndItOpensOnce) {
  open("faceTreasureView");
  step(1);
  EXPECT_EQ(text("Text_boxLv"), "Level 3");
  for (const char* helped : {"Layla Haddad", "Noor Rahman", "Noor Rahman"}) {
    tap(beside(helped, "Image_player"));
    step(1);
  }
  EXPECT_EQ(chest().state(), 1);
  tap(beside("Piotr Zielinski", "Image_player"));
  // The check runs before each step, so the effect is looked for right after the tap and then at
  // intervals of 0.05 up to 0.45. A single check could miss an effect that flickers off.
  for (int i = 0; i < 10; ++i, step(0.05)) EXPECT_TRUE(isShown("Node_effect")) << "it stays full";
  tap("Button_box");
  step(1);
  EXPECT_EQ(chest().lv(), 4);
  EXPECT_EQ(chest().cur(), 0);
  tapAt({10, 10});  // closes the list of the chest's contents
  step(1);
  // Layla already helped with the previous chest today. Opening it must clear that, so her 20
  // points count again from 0.
  tap(beside("Layla Haddad", "Image_player"));
  step(1);
  EXPECT_EQ(chest().cur(), 20) << "she hasn't helped with this one";
  // The same chest is kept overnight: the new day adds her second 20 to the first, which gives 40
  // and not 20.
  clock_.step(86400);
  step(1.1);
  tap(beside("Layla Haddad", "Image_player"));
  step(1);
  EXPECT_EQ(chest().cur(), 40) << "each friend helps once a day";
}

TEST_F(FriendChestTest, TheWordsBelowAPicturePressIt) {
  FakeNative phone("android");
  open("faceTreasureView");
  callFromNative("FacebookFriendModule_Android_BackJoinedFriends",
                 R"({"flag":1,"friendList":{"11":{"fUserID":"700200001","fName":"Layla"}}})");
  step(1);
  // Read after the native answer has been handled, so the later rise can come only from the tap on
  // the name.
  const double before = chest().cur();
  tap("Layla");
  step(1);
  EXPECT_GT(chest().cur(), before);
  tap("Invite");
  EXPECT_EQ(opened("faceTreasureInviteView").size(), 1u);
}

TEST_F(FriendChestTest, AFullChestOpensAsSoonAsItsTimeIsOver) {
  // The chest has its points but may not be opened for 20 seconds. The first tap must therefore
  // leave the level at 3, and the second, about 22 seconds after this line, must raise it to 4.
  records("friendChest").merge({{"cur", 100}, {"waitsUntil", serviceFunctions::systemTime() + 20}});
  open("faceTreasureView");
  step(1);
  tap("Button_box");
  step(1);
  EXPECT_EQ(chest().lv(), 3);
  EXPECT_TRUE(isShown("Text_time"));
  step(20);
  EXPECT_FALSE(isShown("Text_time"));
  tap("Button_box");
  step(1);
  EXPECT_EQ(chest().lv(), 4);
}

TEST_F(FriendChestTest, HowLongAFullChestStaysShutIsReadOnEveryScreen) {
  for (double height : {853, 960, 1386}) {
    begin({.height = height});
    // Merged after begin and before open, so the view is built with a waiting chest. The 2000
    // seconds keep the countdown on screen while the boxes are measured.
    records("friendChest")
        .merge({{"cur", 100}, {"waitsUntil", serviceFunctions::systemTime() + 2000}});
    open("faceTreasureView");
    step(1);
    const Rect time = node("Text_time").worldBox();
    for (const char* other : {"LoadingBar_pro", "Text_boxLv", "Image_box", "Top_Button_history"})
      EXPECT_FALSE(time.intersects(node(other).worldBox())) << other << " at " << height;
  }
}

TEST_F(FriendChestTest, ItsExplanationStandsBesideWhatItSpeaksOf) {
  for (double height : {853, 1386}) {
    begin({.height = height});
    open("faceTreasureView");
    step(1);
    // Both boxes are taken before the help is opened. The explanations are then compared with the
    // normal layout, in world coordinates because the nodes may have different parents.
    const Rect friends = node("ScrollView_friends").worldBox();
    const Rect tips = node("Text_tips").worldBox();
    tap("Top_Button_help");
    step(0.6);
    EXPECT_TRUE(node("Text_friend").worldBox().intersects(friends)) << height;
    for (const char* text : {"Text_load", "Text_help", "Text_friend"})
      EXPECT_FALSE(node(text).worldBox().intersects(tips)) << text << " at " << height;
  }
}

TEST_F(FriendChestTest, EachChestHoldsMoreThanTheOneBefore) {
  constexpr int kItem = 200101;
  double before = 0;
  for (int i = 0; i < 3; ++i) {
    // The total is read again in each round because opening raises the level. Filling to it and
    // dropping the wait lets sendGetReward succeed without any taps.
    records("friendChest").merge({{"cur", chest().total()}, {"waitsUntil", 0}});
    const double owned = playerGoods::count(kItem);
    module<fbTreasureCtrl>().sendGetReward();
    // Only the difference counts, since the player may own some of the item already. As before
    // starts at 0, the first chest must give something too.
    const double got = playerGoods::count(kItem) - owned;
    EXPECT_GT(got, before);
    before = got;
  }
}

TEST_F(FriendChestTest, TheChestIsThereAlsoWhileTheNetworkIsSilent) {
  FakeNative phone("android");
  open("faceTreasureView");
  step(12);
  EXPECT_EQ(text("Text_boxLv"), "Level 3");
  // An answer without a friendList is still a success and must bring up the help button, just like
  // one with an empty list.
  callFromNative("FacebookFriendModule_Android_BackJoinedFriends", R"({"flag":1})");
  step(1);
  EXPECT_TRUE(isShown("Button_callHelp"));
  // The player comes back from another app.
  VornDSendMessage("MESSAGE_FACEBOOK_FLAGBACK_TREASUREREAUTHORIZE");
  step(12);
  tap("Top_Button_history");
  EXPECT_EQ(opened("faceTreasureHistory").size(), 1u);
}

TEST_F(FriendChestTest, FriendsComeLaterWhenTheNetworkHasFailed) {
  FakeNative phone("android");
  open("faceTreasureView");
  constexpr const char* kAnswer = "FacebookFriendModule_Android_BackJoinedFriends";
  callFromNative(kAnswer, R"({"flag":4})");
  step(1);
  EXPECT_FALSE(isShown("Button_callHelp"));
  // Drops the request made on opening, so that the count below covers only the retry after the
  // failure.
  phone.calls.clear();
  step(15);
  ASSERT_EQ(phone.calls.size(), 1u);
  EXPECT_EQ(phone.calls[0].name, "AchievementModule.getFBJoinedFriends");
  // An empty list ends the retrying: another 15 seconds pass and the count of calls stays at 1.
  callFromNative(kAnswer, R"({"flag":1,"friendList":{}})");
  step(15);
  EXPECT_TRUE(isShown("Button_callHelp"));
  EXPECT_EQ(phone.calls.size(), 1u);
}

TEST_F(FriendChestTest, OnlyChosenFriendsThatTheSearchShowsAreAsked) {
  FakeNative phone("ios");
  open("faceTreasureInviteView");
  const Table friends{{"flag", "1"},
                      {"friendList", Table{{"11", Table{{"fID", "11"}, {"fName", "Jonas Weber"}}},
                                           {"12", Table{{"fID", "12"}, {"fName", "Layla"}}}}}};
  VornDSendMessage("MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS", {{"redata", json::write(friends)}});
  tap("Bottom_Button_cancel");
  // The capitals check that the search ignores case, as the name is spelt "Jonas Weber".
  static_cast<TextField&>(node("Top_TextField_search")).setText("WEBER");
  tap("Top_Button_search");
  EXPECT_FALSE(reads("Layla"));
  tap("Bottom_Button_help");
  // Joins the lists of all help calls, so a repeated request or an extra friend would change the
  // text. Asking both friends, for instance, could not give just "11".
  std::string asked;
  for (const FakeNative::Call& call : phone.calls)
    if (call.name == "KTBGameCenter.call4HelpFB") asked += call.arguments["friendsList"].text();
  EXPECT_EQ(asked, "11");
}

TEST_F(FriendChestTest, APullAsksAgainForFriendsWhoNeverCame) {
  FakeNative phone("android");
  open("faceTreasureInviteView");
  step(31);
  phone.calls.clear();
  // The first pull finds no friends and asks for the list from its start. Once the answer below
  // has brought one, the second pull must ask for the next part instead. Only the first pair is
  // spelt out, as the element type is deduced from it.
  for (auto [from, asked] : {std::pair{"Top_Size_ScrollView_content", "getFBAllFriends"},
                             {"CheckBox_check", "getFBNextFriends"}}) {
    drag(node(from), {0, 200});
    step(1);
    ASSERT_FALSE(phone.calls.empty());
    EXPECT_EQ(phone.calls.back().name, std::string("AchievementModule.") + asked);
    callFromNative("FacebookFriendModule_Android_BackAllFriends",
                   R"({"flag":1,"friendList":{"11":{"fID":"11","fName":"Jonas Weber"}}})");
    step(1);
  }
}

}  // namespace
