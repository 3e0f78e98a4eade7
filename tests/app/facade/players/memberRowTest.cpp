// What the rows and cards of players show, and what a tap on them does.
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/players/allianceMemberSingle.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"

namespace {

// Runs each TEST_P once for each of the two views. Both must therefore use the same widget names
// and behave alike in everything that is checked this way.
class MemberRowTest : public ClientTest, public testing::WithParamInterface<const char*> {
 protected:
  // A member of the player's own alliance.
  Member mate() {
    // Takes the first lord with the player's alliance id but another uid, and gives an empty
    // member if there is none. Tests call this again after a change, so the result has to share
    // its record with the realm.
    for (const Member& lord : module<realmWorld>().lords())
      if (lord.minfo().aid() == own().minfo().aid() && lord.minfo().uid() != own().minfo().uid())
        return lord;
    return {};
  }
  Member own() { return module<realmWorld>().own(); }
  void show(const Member& member, const Value& officerType = {}) {
    // `allianceMemberSingle` takes the post as its fifth argument, the other views as their fourth.
    Value fourth = GetParam() == std::string("allianceMemberSingle") ? Value() : officerType;
    open(GetParam(), {nullptr, member, member.minfo().aid(), fourth, officerType});
    step(0.1);
  }
};
INSTANTIATE_TEST_SUITE_P(, MemberRowTest,
                         testing::Values("allianceNewMemberSingle", "allianceMemberSingle"));

TEST_P(MemberRowTest, TellsWhenOthersWereLastThereToWhoMayKnow) {
  // The time is in seconds: 7200 / 3600 gives the 2 hours below. Zero means that the member is
  // online now.
  mate().uinfo().online(7200);
  show(mate());
  EXPECT_EQ(text("Text_lastTime"), "2 h ago");
  mate().uinfo().online(0);
  show(mate());
  EXPECT_TRUE(isShown("Text_online"));
  // This lowers the rank of the player who looks, not of the member shown. At R0 neither the time
  // nor the online mark may appear.
  own().minfo().rank(gAllianceRank::R0);
  show(mate());
  EXPECT_FALSE(isShown("Text_online"));
  EXPECT_FALSE(isShown("Text_lastTime"));
}

TEST_F(ClientTest, ACardsContentStaysInItsCard) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    auto card = open("allianceMemberSingle").as<allianceMemberSingle>();
    // A copy of the box from before the move. The reset has to bring the panel back to exactly
    // this place, whatever the offset of 30 did.
    const Rect before = card->node().at("Panel_touch").box();
    card->setPanelTouchPosY(30);
    card->resetPanelPos();
    EXPECT_EQ(card->node().at("Panel_touch").box(), before) << edition;
  }
}

TEST_P(MemberRowTest, AMemberWhoIsAwayCannotBeReached) {
  // A kingdom other than the player's makes the member away. The state then takes the place of the
  // power, and a tap gives a message.
  mate().uinfo().sourceKid(4711);
  show(mate());
  EXPECT_TRUE(isShown("Text_state"));
  EXPECT_FALSE(isShown("Text_power"));
  tap("Text_name");
  EXPECT_TRUE(reads("away"));
}

TEST_P(MemberRowTest, OfficersBearTheirPost) {
  show(mate(), gAllianceOfficerType::PLANNER);
  EXPECT_TRUE(isShown("Text_officerName"));
  // Shown again without a post, the label has to be hidden.
  show(mate());
  EXPECT_FALSE(isShown("Text_officerName"));
}

TEST_P(MemberRowTest, HandlersTakeTheTap) {
  // The member is made away on purpose: a tap would normally give the message, and the handler
  // must replace that too.
  mate().uinfo().sourceKid(4711);
  Value tapped;
  Handle<memberRow> row = open(GetParam(), {nullptr, mate(), mate().minfo().aid()}).as<memberRow>();
  row->setHandle([&](memberRow&, const Value& record) { tapped = record; });
  tap("Text_name");
  EXPECT_EQ(Member(tapped).minfo().uid(), mate().minfo().uid());
  EXPECT_FALSE(reads("away from home"));
}

class MemberCardTest : public ClientTest {};

TEST_F(MemberCardTest, GuestsBelongToTheKingdomThatTheyComeFrom) {
  // With kid 10002 the card falls back to the sourceKid 57, while kid 12 is shown as it is
  // although the sourceKid differs.
  for (auto [kid, shown] : {std::pair{10002, "57"}, {12, "12"}}) {
    Handle<View> card = open("allianceMemberSingle");
    card.as<allianceMemberSingle>()->initSearchData(
        Table{{"uid", 5}, {"nickName", "Elsa"}, {"kid", kid}, {"sourceKid", 57}});
    EXPECT_NE(text("Text_lastTime").find(shown), std::string::npos) << kid;
  }
}

TEST_F(MemberCardTest, ACardSaysWhyAMemberCannotBeChosenUntilItIsFilledAgain) {
  Handle<View> card = open("allianceMemberSingle");
  Table player{{"uid", 5}, {"nickName", "Elsa"}}, limits;
  // The limits are keyed by the player's uid, here 5. An empty entry is enough to show a status.
  limits.setById(5, Table());
  Table why{{"showStatusType", 1}, {"limitListMap", limits}};
  card.as<allianceMemberSingle>()->initData({nullptr, player, nullptr, why});
  EXPECT_TRUE(isShown("lbl_status"));
  // The same card is filled again without limits, as happens when a list reuses its cards, so the
  // old status must go.
  card.as<allianceMemberSingle>()->initData({nullptr, player});
  EXPECT_FALSE(isShown("lbl_status"));
}

TEST_F(MemberCardTest, TitlesStayBrightOnADarkenedCard) {
  Table limits;
  limits.setById(5, Table{{"titleID", 1}});
  open("allianceMemberSingle", {nullptr, Table{{"uid", 5}}, nullptr,
                                Table{{"showStatusType", 2}, {"limitListMap", limits}}});
  EXPECT_EQ(text("lbl_status"), "Champion");
  EXPECT_EQ(node("Image_portrait").color().r, 123);
  // Walks from the label up to the root. No ancestor may be darkened, so the dark colour has to
  // sit on nodes beside the label, such as the portrait.
  for (Node* n = &node("lbl_status"); n; n = n->parent()) EXPECT_EQ(n->color().r, 255);
}

TEST_F(MemberCardTest, TheAbbreviationChangesNothingButTheName) {
  auto card = open("allianceMemberSingle").as<allianceMemberSingle>();
  card->initSearchData(Table{{"nickName", "Elsa"}, {"kid", 12}, {"allianceAbbr", "OWL"}});
  card->showAbbr(true);
  EXPECT_EQ(text("Text_name"), "[OWL] Elsa");
  // The kingdom line stays as it was before the abbreviation was switched on.
  EXPECT_EQ(text("Text_lastTime"), "Kingdom 12");
}

TEST_F(MemberCardTest, AnotherMapIsNotAwayInListsWithFurtherData) {
  Member mate = module<realmWorld>().lords()[3];
  mate.uinfo().mapId(7);
  // An empty table already counts as further data. Only a fourth argument of nothing lets the
  // other map show as away.
  for (const Value& further : {Value(), Value(Table())}) {
    open("allianceMemberSingle", {nullptr, mate, mate.minfo().aid(), further});
    EXPECT_EQ(isShown("Text_state"), further.isNothing());
    // Closes the card, so that the next round doesn't find the widgets of this one.
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(MemberCardTest, SecondEditionsLeadersBearTheirTitle) {
  begin({.edition = "zym"});
  Member lord = module<realmWorld>().own();
  // R6 bears the title and R3 the hook image; the two never show together here.
  for (auto [rank, hasTitle] : {std::pair{gAllianceRank::R6, true}, {gAllianceRank::R3, false}}) {
    lord.minfo().rank(rank);
    open("allianceMemberSingle", {nullptr, lord, lord.minfo().aid()});
    EXPECT_EQ(isShown("Text_officerName"), hasTitle) << rank;
    EXPECT_EQ(isShown("Image_hookLeft"), !hasTitle) << rank;
  }
}

}  // namespace
