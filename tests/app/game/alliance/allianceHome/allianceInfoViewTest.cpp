/*
 * Checks the profile of an alliance: which buttons it offers to whom, and what joining, applying,
 * listing and translating do. The tests change the player's rank, the funds or the alliance's
 * record, tap a button, and compare the screen with the state behind it. Several of them change
 * that state while the profile or a question is open, or send a message by hand before the real
 * answer can come.
 */
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"

namespace {

class AllianceInfoViewTest : public ClientTest {
 protected:
  Member own() { return module<realmWorld>().own(); }
  void leave() { module<realmWorld>().leave(own()); }
  // Finds an alliance by its short name, or returns an empty Alliance when none has it. The tests
  // count on the result sharing its record with the realm: a setter called on it changes what the
  // game works with.
  Alliance named(std::string_view abbr) {
    for (const Alliance& a : module<realmWorld>().alliances())
      if (a.property().abbr() == abbr) return a;
    return {};
  }
  void openProfile(std::string_view abbr, const Value& kid = {}) {
    open("allianceInfoView", {named(abbr), kid});
    step(0.6);
  }
  bool isUsable(std::string_view name) { return dynamic_cast<Button&>(node(name)).isEnabled(); }
};

TEST_F(AllianceInfoViewTest, LetsPlayersInAndCloses) {
  leave();
  openProfile("MRA");
  EXPECT_EQ(text("Button_join"), "Join");
  EXPECT_TRUE(reads("Castle level 5"));
  tap("Button_join");
  step(0.1);
  EXPECT_EQ(module<allianceMgr>().getOwnAid(), named("MRA").property().aid());
  EXPECT_FALSE(isShown("Button_join"));
}

TEST_F(AllianceInfoViewTest, AppliesAndTakesItBack) {
  leave();
  openProfile("HBL");
  EXPECT_EQ(text("Button_join"), "Apply");
  tap("Button_join");
  step(0.1);
  EXPECT_EQ(text("Button_join"), "Withdraw");
  // The button has changed its role, and this tap only raises a question. The application is
  // withdrawn with the OK.
  tap("Button_join");
  tap("OK");
  step(0.5);
  EXPECT_EQ(text("Button_join"), "Apply");
  EXPECT_EQ(own().curApplyList().size(), 0);
}

TEST_F(AllianceInfoViewTest, TheButtonDoesWhatItSays) {
  leave();
  openProfile("HBL");
  EXPECT_EQ(text("Button_join"), "Apply");
  // The alliance opens to the public while the button still reads "Apply". The tap must do what
  // the player has read, so it ends with one application and without a membership.
  named("HBL").property().recruitType(std::string(gARecruit::public_));
  tap("Button_join");
  step(0.1);
  EXPECT_EQ(module<allianceMgr>().getOwnAid(), 0);
  EXPECT_EQ(own().curApplyList().size(), 1);
}

TEST_F(AllianceInfoViewTest, AnAllianceWithoutAManifestoHasNothingToTranslate) {
  openProfile("QCG");
  EXPECT_EQ(text("Text_notice"), "");
  EXPECT_FALSE(isShown("Button_translate"));
  EXPECT_FALSE(isShown("Image_gift"));
  openProfile("HBL");
  EXPECT_EQ(text("Text_gift"), "Lv.4");
}

TEST_F(AllianceInfoViewTest, ShowsWhatFitsTheCase) {
  struct {
    const char* abbr;
    int kid, rank;
    // hasLists expects the Black List button, which takes rank R4 and a foreign alliance of the
    // same kingdom. canWrite expects the two contact buttons to be enabled, which fails here only
    // for the other kingdom.
    bool hasLists, canWrite;
  } cases[] = {
      {"IRM", 0, gAllianceRank::R4, true, true},
      {"IRM", 0, gAllianceRank::R3, false, true},
      {"HBL", 0, gAllianceRank::R4, false, true},    // the player's own alliance
      {"IRM", 99, gAllianceRank::R4, false, false},  // an alliance of another kingdom
  };
  for (const auto& c : cases) {
    own().minfo().rank(c.rank);
    // A kid of 0 in the table means that no kingdom is given, so it is passed as an empty Value
    // and not as the number 0.
    openProfile(c.abbr, c.kid ? Value(c.kid) : Value());
    EXPECT_FALSE(isShown("Button_join")) << c.abbr;
    EXPECT_EQ(isShown("Button_black"), c.hasLists) << c.abbr << c.rank;
    EXPECT_EQ(isUsable("Button_message"), c.canWrite) << c.abbr;
    EXPECT_EQ(isUsable("Button_leader"), c.canWrite) << c.abbr;
    tap("Button_close");
    step(0.1);
  }
}

TEST_F(AllianceInfoViewTest, OnABattlefieldRelationsDontChange) {
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50002);
  openProfile("IRM");
  tap("Button_leader");
  step(0.3);
  EXPECT_TRUE(opened("allianceRelationApplyView").empty());
}

TEST_F(AllianceInfoViewTest, OfficersPutAlliancesOnTheirLists) {
  struct {
    const char *button, *question;
    int list;
  } cases[] = {
      {"Button_white", "Put [IRM] Iron Meadow on the White List?", gAllianceBWListType::WHITE},
      {"Button_black", "Put [IRM] Iron Meadow on the Black List?", gAllianceBWListType::BLACK},
  };
  for (const auto& c : cases) {
    // Each case needs a new game, or the alliance would already be on the White List when the
    // Black List has its turn.
    begin();
    openProfile("IRM");
    // With funds of 0 the tap must lead to the message about funds. The 1e9 below covers the cost,
    // so the same tap then raises the question.
    module<allianceMgr>().getAlliance()->property().bonus(0);
    tap(c.button);
    EXPECT_TRUE(reads("have enough funds"));
    tap("Button_close");
    module<allianceMgr>().getAlliance()->property().bonus(1e9);
    tap(c.button);
    EXPECT_TRUE(reads(c.question)) << c.button;
    tap("Confirm");
    step(0.5);
    EXPECT_EQ(module<allianceBWList>().isInBWList(named("IRM").property().aid()), c.list);
    EXPECT_FALSE(isShown(c.button));
  }
}

TEST_F(AllianceInfoViewTest, ItsMembersAreThoseOfTheAllianceShown) {
  openProfile("IRM");
  tap("Button_member");
  ASSERT_EQ(opened("allianceNewMemberList").size(), 1u);
  // The first argument of the opened list must be the id of IRM and not that of the player's own
  // alliance.
  EXPECT_EQ(opened("allianceNewMemberList")[0][0], named("IRM").property().aid());
}

TEST_F(AllianceInfoViewTest, ARefusalEndsTheWait) {
  openProfile("IRM");
  module<allianceMgr>().getAlliance()->property().bonus(1e9);
  tap("Button_white");
  // The player loses the officer's rank while the question is open.
  own().minfo().rank(gAllianceRank::R1);
  tap("Confirm");
  step(0.5);
  EXPECT_FALSE(module<allianceBWList>().isInBWList(named("IRM").property().aid()));
  // A button still waiting for the refused request would not react. The new message shows that the
  // wait is over.
  tap("Button_white");
  EXPECT_TRUE(reads("Only officers"));
}

TEST_F(AllianceInfoViewTest, RecommendationTakesOnlyItsOwnAnswer) {
  // No frame passes, so the answer hasn't come yet.
  openPanel("allianceRecommendView", {named("IRM").property().aid()});
  // An answer about HBL arrives ahead of the panel's own. The panel must pass it over and show IRM
  // once that answer comes.
  VornDSendMessage("MESSAGE_ALLIANCE_REQ_INFO_BACK", {{"alliance", named("HBL")}});
  step(1);
  EXPECT_EQ(text("Text_alliance_name"), "[IRM] Iron Meadow");
  tap("Button_open_info");
  step(0.1);
  EXPECT_TRUE(reads("Alliance profile"));
}

TEST_F(AllianceInfoViewTest, ATranslationStaysWhenMembersChange) {
  Alliance mine = module<allianceMgr>().getAllianceInfo();
  mine.property().manifesto("On joue le soir, on rit beaucoup, on attaque parfois.");
  openProfile(mine.property().abbr());
  tap("Button_translate");
  step(0.1);
  EXPECT_TRUE(text("Text_notice").starts_with("We play"));
  // A refresh that wrote the manifesto again would bring the French text back.
  VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  EXPECT_TRUE(text("Text_notice").starts_with("We play"));
}

TEST_F(AllianceInfoViewTest, TakesOnlyTheTranslationOfItsOwnText) {
  constexpr const char* kFrench = "On joue le soir, on rit beaucoup, on attaque parfois.";
  named("IRM").property().manifesto(kFrench);
  openProfile("IRM");
  callTouchHandlers(node("Button_translate"),
                    {TouchPhase::Ended});  // no frame runs, so the answer can't come yet
  // This translation belongs to "Bonjour". The view has to compare the content with its own text,
  // and so keeps the French until its own answer arrives.
  Table foreign{{"tText", Table{{"en", Table{{"text", "Hello"}}}}}};
  VornDSendMessage("MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                   {{"content", "Bonjour"}, {"translation", Table::list({foreign})}});
  EXPECT_EQ(text("Text_notice"), kFrench);
  step(0.1);
  EXPECT_EQ(text("Text_notice"), "We play in the evening, laugh a lot and attack sometimes.");
  // Clears the recorded messages, so the empty list below shows that going back to the original
  // text brings no new translation.
  forget();
  tap("Button_translate");
  EXPECT_EQ(text("Text_notice"), kFrench);
  EXPECT_TRUE(sent("MESSAGE_CHAT_SERVER_TRANSLATE_BACK").empty());
}

}  // namespace
