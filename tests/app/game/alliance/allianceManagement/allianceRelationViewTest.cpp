/*
 * Drives the screens for an alliance's relations as a player would: a test opens a view, taps
 * nodes found by their text or name, lets time pass with step, and compares the relation records
 * or the texts on the screen with what it expects. The replies setting delays or drops answers,
 * and clock_.step moves the clock by hours or a day, so late answers and offers from other
 * alliances can be played through. Counts are read before the taps and compared afterwards.
 */
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

namespace {

class AllianceRelationViewTest : public ClientTest {
 protected:
  // Asks the controller again at each call, so an expectation after a tap never rests on an object
  // that was fetched before it.
  AllianceRelations relations() { return module<allianceRelationCtrl>().getAR(); }
  void toggle(std::string_view group) {
    tap(beside(group, "Panel_touch"));
    step(0.3);
  }
};

TEST_F(AllianceRelationViewTest, OfficersAcceptWithdrawAndEndRelations) {
  open("allianceRelationView");
  step(0.5);
  // The starting number is noted instead of assumed: Accept must add one to it, and End at the
  // bottom of the test must bring it back.
  const int allies = relations().getRelationNum(gAllianceRelationType::ALLY);
  tap("Accept");
  step(0.5);
  EXPECT_EQ(relations().getRelationNum(gAllianceRelationType::ALLY), allies + 1);
  tap("Withdraw");
  step(0.5);
  EXPECT_EQ(relations().getSendInviteNum(), 0);
  tap("Ignore all");
  step(0.5);
  EXPECT_EQ(relations().getRecvInviteNum(), 0);
  toggle("Allies");
  EXPECT_FALSE(isShown("Button_ignoreAll")) << "one group is open at a time";
  // Allies is the open group now, so the End that is found belongs to an ally's row.
  tap("End");
  step(0.5);
  EXPECT_EQ(relations().getRelationNum(gAllianceRelationType::ALLY), allies);
}

TEST_F(AllianceRelationViewTest, APlayerWhoAcceptsTooManyAlliesReadsWhyItFails) {
  // Makes every known relation an ally before the view opens, which brings the alliance to its
  // limit. The writes go through the entries, so the test counts on this table sharing its content
  // with the record.
  const Table known = records("allianceRelations")["data"]["relationMap"].table();
  for (const Table::Entry& relation : known)
    relation.value.table().set("type", gAllianceRelationType::ALLY);
  open("allianceRelationView");
  step(0.5);
  tap("Accept");
  step(0.5);
  EXPECT_TRUE(reads("Your alliance can't have more allies."));
}

// When a relation ends, the next row moves under the finger, even if the answer is late.
TEST_F(AllianceRelationViewTest, APlayerWhoTapsOnQuicklyEndsOnlyOneRelation) {
  constexpr double kPause = 0.3;
  // With 0.4 the loop runs while time is below 0.8 and taps at 0, 0.3 and 0.6, so the answer comes
  // between the second and the third tap. With 0 there are two taps, and the answer to the first
  // is there before the second.
  for (double late : {0.0, 0.4, 1.1}) {
    begin();
    open("allianceRelationView");
    step(0.5);
    toggle("Enemies");
    const int enemies = relations().getRelationNum(gAllianceRelationType::ENEMY);
    const Node& end = node("Button_ok");
    // The point is fixed in world coordinates before the first tap. Looking the button up again
    // each time would follow it, while a finger strikes whatever row has moved to that place.
    const Point at = end.toWorld(Point{end.width() / 2, end.height() / 2});
    replies({.seconds = late});
    for (double time = 0; time < late + kPause + 0.1; time += kPause) {
      tapAt(at);
      step(kPause);
    }
    // Waits as long again, so that an answer to the last tap would also be in before the enemies
    // are counted.
    step(late);
    EXPECT_EQ(relations().getRelationNum(gAllianceRelationType::ENEMY), enemies - 1) << late;
    // With a single enemy no next row could move under the finger, and the test would prove
    // nothing.
    EXPECT_GT(enemies, 1);
  }
}

TEST_F(AllianceRelationViewTest, WhatWasDoneShowsThoughItsAnswerWasLost) {
  open("allianceRelationView");
  step(0.5);
  // The orders still reach the server and are carried out; only the answers are dropped, so the
  // screen has to find out in another way.
  replies({.isAnswerLost = true});
  for (const char* order : {"Withdraw", "Ignore all"}) {
    tap(order);
    // Outlasts the client's wait for an answer before the next order is tapped.
    step(31);
  }
  EXPECT_FALSE(reads("Withdraw"));
  EXPECT_FALSE(reads("Accept"));
}

// The loading mark must go even if a call to a rally slides in while the client waits for the
// alliance's data.
TEST_F(AllianceRelationViewTest, ACallToARallyLeavesNoMarkOnTheLists) {
  // Both lists fetch an alliance's data when a row is tapped. The first entry names its type so
  // that the bare braces of the second can convert to it.
  for (auto [list, button, row] :
       {std::tuple{"allianceRelationView", "allianceRelationSingle", "Panel_touch"},
        {"allianceBlackWhiteView", "allianceBlackWhiteSingle", "Panel_single"}}) {
    begin();
    // The handle is kept because the loading mark is asked of this very view at the end, when
    // other panels lie above it.
    const Handle<View> view = open(list);
    step(1);
    // The row is tapped at 0 s, the call slides in at 1 s, the answer comes at 2 s, and the checks
    // run at 3 s.
    replies({.seconds = 2});
    tap(node(button).at(row));
    step(1);
    open("allianceWarJijieTip");
    step(2);
    // One opened info view shows that the late answer was still used, so the mark didn't go merely
    // because the request was dropped.
    EXPECT_EQ(opened("allianceInfoView").size(), 1u) << list;
    EXPECT_FALSE(VornDGetLoading(view.get())) << list;
  }
}

TEST_F(AllianceRelationViewTest, MembersSeeRelationsAndChangeNone) {
  // The rank must be lowered before the view opens, since the expectations are about what it shows
  // from the start.
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R3);
  open("allianceRelationView", {});
  step(0.5);
  EXPECT_FALSE(isShown("Button_ignoreAll"));
  EXPECT_FALSE(reads("Invitations"));
  toggle("Enemies");
  tap("End");
  step(0.3);
  EXPECT_TRUE(reads("Only officers can do that."));
  EXPECT_EQ(relations().getRelationNum(gAllianceRelationType::ENEMY), 2);
  tap("Button_help");
  step(0.3);
  EXPECT_TRUE(reads("Your alliance"));
}

TEST_F(AllianceRelationViewTest, AnInvitedAllyIsNotToldToBeAnEnemy) {
  const Alliance other = *module<allianceMgr>().getAlliance(3378);
  // Both rows close the view, but only the second may bring the notice "Relation with".
  for (auto [row, told] : {std::pair{1, false}, {2, true}}) {
    open("allianceRelationApplyView", {other});
    // A tap on the label ticks its box.
    tap(node("Image_relation_" + std::to_string(row)).at("Text_relation"));
    tap("Button_apply");
    step(0.3);
    EXPECT_FALSE(isShown("Button_apply")) << row;
    EXPECT_EQ(reads("Relation with"), told) << row;
  }
  // The invitation from the first round is still there after the second.
  EXPECT_TRUE(relations().getSendInvite(3378));
}

TEST_F(AllianceRelationViewTest, AnOfferThatComesAtMidnightLeavesAChoiceOpen) {
  // Clears the invitations that are already there, so the one counted at the end is new.
  module<allianceRelationCtrl>().reqRejectAllyAllianceInvite();
  open("allianceRelationApplyView", {*module<allianceMgr>().getAlliance(3378)});
  // A whole day crosses midnight whatever the time was at the start; the step after it lets the
  // client take in what happened.
  clock_.step(86400);
  step(1);
  EXPECT_EQ(relations().getRecvInviteNum(), 1);
  EXPECT_TRUE(isShown("Button_apply"));
}

TEST_F(AllianceRelationViewTest, OnlyAlliancesOfTheKingdomOfferToBecomeAllies) {
  module<allianceRelationCtrl>().reqRejectAllyAllianceInvite();
  // Each alliance from the player's own kingdom gets a relation, so the ones left without any are
  // from elsewhere. The day that brings an offer in the test above must then bring none.
  Table known = records("allianceRelations")["data"]["relationMap"].table();
  for (const Alliance& alliance : module<realmWorld>().alliances())
    if (alliance.property().sourceKid() == module<lordInfoCtrl>().getMapSourceKid())
      known.setById(alliance.property().aid(), Table{{"type", gAllianceRelationType::FRIENDLY}});
  clock_.step(86400);
  step(1);
  EXPECT_EQ(relations().getRecvInviteNum(), 0);
}

TEST_F(AllianceRelationViewTest, AlliancesThatApplyToEachOtherBecomeAllies) {
  open("allianceRelationApplyView", {*module<allianceMgr>().getAlliance(3331)});
  tap("Allies");
  tap("Button_apply");
  step(0.3);
  // The application meets the other side's own, so it takes effect at once and leaves no sent
  // invitation behind.
  EXPECT_TRUE(module<allianceRelationCtrl>().isAlly(3331));
  EXPECT_FALSE(relations().getSendInvite(3331));
}

TEST_F(AllianceRelationViewTest, AnAllianceThatAcceptsMeanwhileIsShownAsAnAlly) {
  // Sent through the controller before the view opens, so the view starts at "None" and has to
  // follow a change that it didn't order.
  module<allianceRelationCtrl>().reqInviteAllyAlliance(3378);
  open("allianceRelationApplyView", {*module<allianceMgr>().getAlliance(3378)});
  EXPECT_TRUE(reads("Quiet Cartographers: None"));
  clock_.step(7 * 3600);
  step(1);
  EXPECT_TRUE(reads("Quiet Cartographers: Allies"));
}

TEST_F(AllianceRelationViewTest, TheMapShowsAlliancesInTheColoursThatAreExplained) {
  open("allianceRelationApplyView", {});
  using Side = MapThing::Side;
  // The order must match the rows of the view: sides[row - 1] is the map's side for
  // Image_relation_ and that row.
  const Side sides[] = {Side::Alliance, Side::Ally, Side::Friend, Side::Enemy, Side::Other};
  const auto swatch = [this](int row) {
    return node("Image_relation_" + std::to_string(row)).at("Image_color").color();
  };
  for (int row = 1; row <= 5; ++row) {
    const Color shown = colorOf(sides[row - 1]);
    // Straight-line distance in red, green and blue between the map's colour for this row and the
    // swatch of another row.
    const auto distance = [&](int other) {
      const Color c = swatch(other);
      return std::hypot(shown.r - c.r, shown.g - c.g, shown.b - c.b);
    };
    // The colours needn't be equal. Each map colour must only lie nearer to its own swatch than to
    // the other four, which makes 20 comparisons.
    for (int other = 1; other <= 5; ++other)
      if (other != row) EXPECT_LT(distance(row), distance(other)) << row << ' ' << other;
  }
}

}  // namespace
