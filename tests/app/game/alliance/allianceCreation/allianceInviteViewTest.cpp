/*
 * Checks the list from which an alliance invites players: inviting, the rank it takes, the layout,
 * searching and paging, and the paid announcement. openList begins a new game, opens the view and
 * waits for the first page, so each loop that calls it starts afresh. Results are read from the
 * screen, from allianceMgr's list of invitations and from the messages sent. One test asks
 * allianceQuery for pages without opening the view.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/players/memberRow.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/records.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

namespace {

class AllianceInviteViewTest : public ClientTest {
 protected:
  void openList(const char* edition = "kest") {
    begin({.edition = edition});
    open("allianceInviteView");
    step(0.2);
  }
  int invited() { return module<allianceMgr>().getAllianceInfo().invitelist().size(); }
};

TEST_F(AllianceInviteViewTest, InvitesAndTakesThePlayerOffTheList) {
  for (const char* edition : {"kest", "zym"}) {
    openList(edition);
    int before = invited();
    std::string name = text("Text_name");
    tap("Text_name");
    tap("OK");
    step(0.5);
    EXPECT_EQ(invited(), before + 1) << edition;
    EXPECT_FALSE(reads(name)) << edition;
  }
}

TEST_F(AllianceInviteViewTest, BeginsOnTheSideWhereLinesBegin) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("allianceInviteView");
    step(0.2);
    // The children are filtered for memberRow, since the list may hold other nodes, whose places
    // would upset the comparison.
    const auto& rows =
        dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_players")).inner().children();
    std::vector<double> places;
    for (const Ref<Node>& row : rows)
      if (row->view<memberRow>()) places.push_back(row->x());
    ASSERT_GT(places.size(), 2u);
    // Two players stand side by side, and the third begins a new line below the first. In Arabic
    // the first stands to the right of the second.
    EXPECT_EQ(places[0] < places[1], language == std::string("en")) << language;
    EXPECT_EQ(places[0], places[2]);
  }
}

TEST_F(AllianceInviteViewTest, IsForOfficers) {
  openList();
  module<realmWorld>().own().minfo().rank(gAllianceRank::R3);
  for (const char* what : {"Text_name", "Button_notice"}) {
    tap(what);
    EXPECT_TRUE(reads("Only officers")) << what;
    tap("OK");
    step(0.5);
  }
  // Reading the refusal isn't enough: no announcement may have gone out behind it.
  EXPECT_TRUE(sent("MESSAGE_ALLIANCE_NOTICE_INVITE_SUCCESS").empty());
}

TEST_F(AllianceInviteViewTest, SearchesAndPages) {
  openList();
  ScrollView& list = dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_players"));
  // The height with one page loaded. Pulling up at the end of the list must fetch another page and
  // make it higher.
  double onePage = list.innerSize().height;
  list.jumpToBottom();
  step(0.1);
  drag(node("Text_more"), {0, 300});
  step(1);
  EXPECT_GT(list.innerSize().height, onePage);
  TextField& field = dynamic_cast<TextField&>(node("TextField_search"));
  // The first search is answered after 3 seconds and the second without that delay, so the answers
  // come in the wrong order. The late players for "a" must not fill the list of a search that
  // found nobody.
  replies({.seconds = 3});
  field.setText("a");
  tap("Button_search");
  replies({});
  field.setText("nobody has this name");
  tap("Button_search");
  step(5);  // meanwhile the answer to the first search comes
  EXPECT_TRUE(isShown("Center_Text_none"));
}

TEST_F(AllianceInviteViewTest, TheFirstPageComesByItselfWhenItWasLost) {
  replies({.isLost = true});
  open("allianceInviteView");
  // Waits until the lost request has been given up. From then on replies get through, and the view
  // must ask again within 5 seconds without a touch.
  step(31);
  replies({});
  EXPECT_FALSE(isShown("Text_name"));
  step(5);
  EXPECT_TRUE(isShown("Text_name"));
}

TEST_F(AllianceInviteViewTest, InvitingOneLosesNobodyOfTheNextPage) {
  auto page = [&](int index) {
    module<allianceQuery>().queryAllianceInviteList(module<allianceMgr>().getOwnAid(), index, "",
                                                    {});
    step(0.1);
    return sent("MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS").back()["data"];
  };
  Value first = page(1);
  Value next = page(first["nextindex"].integer())["uinfolist"][1]["uid"];
  // An invited player drops out of the list, so everybody after him moves up by one. If the next
  // page were found by counting places alone, it would begin one player too late and skip
  // somebody. It must begin with the same player as before the invitation.
  module<allianceMgr>().reqInviteJoin(first["uinfolist"][1]["uid"]);
  EXPECT_EQ(page(first["nextindex"].integer())["uinfolist"][1]["uid"], next);
}

TEST_F(AllianceInviteViewTest, TheAnnouncementCostsGold) {
  // One gold short of the price, and exactly the price.
  for (int gold : {199, 200}) {
    openList();
    LordBase(records("lordInfo")["base"]).gold(gold);
    tap("Button_notice");
    tap("OK");
    step(0.5);
    EXPECT_EQ(sent("MESSAGE_ALLIANCE_NOTICE_INVITE_SUCCESS").size(), gold == 200) << gold;
    // 199 % 200 leaves the 199 untouched, and 200 % 200 is the 0 left after paying.
    EXPECT_EQ(module<lordInfoCtrl>().getBaseInfo().gold(), gold % 200);
    const Table newest = module<chatDataModuleAPI>().newestOf(gChatChannel::KINGDOM).lines;
    EXPECT_EQ(newest[1]["content"]["alliance"]["aid"] == module<allianceMgr>().getOwnAid(),
              gold == 200)
        << "the kingdom reads it";
  }
}

TEST_F(AllianceInviteViewTest, AFullAllianceDoesNotPayToCallForMembers) {
  openList();
  LordBase lord(records("lordInfo")["base"]);
  lord.gold(200);
  const Alliance alliance = module<allianceMgr>().getAllianceInfo();
  // Lowering the limit to the present number of members makes the alliance full.
  alliance.property().limitCount(alliance.getMemberCount());
  // The second round shows that a repeated attempt is refused too and still costs nothing. The 5
  // seconds at the end let the first message vanish, so that the second is really a new one.
  for (int i = 0; i < 2; ++i) {
    tap("Button_notice");
    tap("OK");
    step(0.5);
    EXPECT_TRUE(reads("The alliance is full."));
    EXPECT_EQ(lord.gold(), 200);
    step(5);
  }
}

}  // namespace
