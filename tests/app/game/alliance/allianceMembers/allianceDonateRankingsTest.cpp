/*
 * Tests the ranking of members by what they have donated, on a screen with tabs for the day, the
 * week and the total. A test begins a client, often with a certain edition, opens the ranking with
 * show, and taps rows that it finds through the name at a place in the day's list. What a row's
 * menu offers is then read from the data of the popup or from nodes in the list, depending on the
 * edition.
 */
#include "app/common/panels/backKey.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceRank.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

namespace {

class AllianceDonateRankingsTest : public ClientTest {
 protected:
  void show(ClientRun run = {}) {
    begin(run);
    open("allianceDonateRankingsView");
    step(0.3);
  }
  // Places count from 1. The day's ranking is read at each call, so the same place can mean
  // another member after a change.
  Member at(int place) { return module<allianceRank>().getDonateRank(gARankType::DAY)[place]; }
  void tapRow(int place) {
    tap(beside(at(place).getProperty("nickName").text(), "Panel_touch"));
    step(0.3);
  }
};

}  // namespace

TEST_F(AllianceDonateRankingsTest, EachTabRanksByItsOwnPoints) {
  show({.edition = "kest"});
  // Today comes last so that its tab is really switched to and not just found open.
  for (auto [tab, type] : {std::pair{"This week", gARankType::WEEK},
                           {"In total", gARankType::HISTORY},
                           {"Today", gARankType::DAY}}) {
    tap(tab);
    step(0.2);
    const Member first = module<allianceRank>().getDonateRank(type)[1];
    EXPECT_TRUE(reads(first.getProperty("nickName").text())) << tab;
    EXPECT_EQ(isShown("Node_time"), type != gARankType::HISTORY) << tab;
    EXPECT_EQ(isShown("Button_info"), type == gARankType::WEEK) << tab;
  }
}

TEST_F(AllianceDonateRankingsTest, WhatWasGivenToAnotherAllianceDoesntCount) {
  begin();
  realmWorld& world = module<realmWorld>();
  // Taken before the player quits, because afterwards the place would be looked up in another
  // alliance's ranking.
  const Member ally = at(2);
  ASSERT_NE(ally.minfo().uid(), world.own().minfo().uid());
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  // Brings in a member who has donated before. The three rankings must stay empty although both
  // members have given to their old alliance.
  world.enter(ally, *world.alliance(world.own().minfo().aid()), gAllianceRank::R1);
  for (int type : {gARankType::DAY, gARankType::WEEK, gARankType::HISTORY})
    EXPECT_EQ(module<allianceRank>().getDonateRank(type).size(), 0) << type;
}

TEST_F(AllianceDonateRankingsTest, OnlyOfficersCanExpelMembersOfLowerRank) {
  show({.edition = "kest"});
  Member own = module<realmWorld>().own();
  // An officer may expel a lower rank but not an equal one, and a lower rank alone isn't enough:
  // R3 over R2 is refused because R3 is no officer.
  struct Case {
    int ownRank, otherRank;
    bool isExpelled;
  } cases[] = {{gAllianceRank::R4, gAllianceRank::R3, true},
               {gAllianceRank::R4, gAllianceRank::R4, false},
               {gAllianceRank::R3, gAllianceRank::R2, false}};
  for (const Case& c : cases) {
    own.minfo().rank(c.ownRank);
    at(1).minfo().rank(c.otherRank);
    tapRow(1);
    // The last popup that was opened carries its operations as data, so the test reads the ids
    // instead of looking for a button.
    const Table operations = opened("chatPopupMenu").back()[0]["data"].table();
    bool isOffered = false;
    for (const Value& id : operations.values())
      isOffered |= id == chatConst::OpId::OnKickOutAlliance;
    EXPECT_EQ(isOffered, c.isExpelled) << c.ownRank << " " << c.otherRank;
    // Closes the menu, or it would cover the row that the next case taps.
    pressBackKey();
    step(0.3);
  }
}

TEST_F(AllianceDonateRankingsTest, TheMenuUnfoldsBelowTheRowAndFoldsAgain) {
  show({.edition = "zym", .language = "ar"});
  tapRow(2);
  EXPECT_TRUE(isShown("Node_operations"));
  // A tap on another row moves the open menu there, and only a second tap on the same row folds
  // it. Changing the tab folds it too.
  tapRow(3);
  EXPECT_TRUE(isShown("Node_operations")) << "it moves to the other row";
  tapRow(3);
  EXPECT_FALSE(isShown("Node_operations"));
  tapRow(1);
  tap("Button_weekly");
  step(0.3);
  EXPECT_FALSE(isShown("Node_operations"));
}

TEST_F(AllianceDonateRankingsTest, AMemberWhoWasBlockedInTheMenuCanBeUnblockedThere) {
  show({.edition = "zym"});
  tapRow(2);
  // Each round checks the label and then changes the state, so the labels go from Block to Unblock
  // and back. The change is made in the chat's state and not by a tap, and the open menu has to
  // follow it.
  for (const char* offered : {"Block", "Unblock", "Block"}) {
    EXPECT_TRUE(isShown("Node_operations"));
    EXPECT_EQ(text(node("Node_operations").children()[2]->at("Text_operation")), offered);
    const Value uid = at(2).getProperty("uid");
    chatCtrl& chat = module<chatCtrl>();
    chat.isShielded(uid) ? chat.unShieldUser(uid) : chat.shieldUser(uid);
    step(0.1);
  }
}

TEST_F(AllianceDonateRankingsTest, ANewDayBeginsWithNobodyAlsoAfterALostAnswer) {
  show();
  const std::string first = at(1).getProperty("nickName").text();
  EXPECT_TRUE(reads(first));
  replies({.isLost = true});
  // Stops one second before the day ends. The 37 seconds after that reach into the new day and
  // outlast the request whose answer is lost, so the list must ask again.
  clock_.step(module<allianceRank>().getDayRankLeftTime() - 1);
  step(37);
  replies({});
  step(4);
  EXPECT_FALSE(reads(first));
  // About 40 seconds of the new day have gone, 37 + 4 - 1, so the time left starts with 23:59. The
  // shorter text allows for some minutes more.
  EXPECT_TRUE(reads("23:5"));
}
