/*
 * Exercises the panel that offers operations on a single player, such as promoting, expelling,
 * accepting or mailing. A test sets the player's own rank, picks a member, opens the panel with
 * show(), then uses choose() and, where a question follows, confirm(). A Member is a handle on the
 * live game data, so one taken at the start shows what an operation did. Several tests let that
 * data change while a question or a reply is pending.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/game/alliance/allianceMembers/allianceSettingIcon.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "clientTest.h"
#include "pyramidBattle.h"

namespace {

class AllianceMemberSettingTest : public ClientTest {
 protected:
  Member own() { return module<realmWorld>().own(); }
  // Call it before show(), since the operations offered depend on the player's rank.
  void lead() {
    module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(), own());
    own().minfo().rank(gAllianceRank::R6);
  }
  // The list is keyed by the rank as text and counts from 1. A member of that rank has to exist.
  Member firstOf(int rank) {
    return module<allianceMgr>().getMemberList()[std::to_string(rank)].table()[1].table();
  }
  // The second argument says that the member belongs to the player's own alliance; applicants are
  // shown with it too.
  void show(const Member& member) {
    open("allianceMemberSetting", {member, true});
    step(0.3);
  }
  void choose(std::string_view operation) {
    tap(beside(operation, "Button_icon"));
    step(0.3);
  }
  void confirm() {
    tap("Confirm");
    step(0.5);
  }
};

TEST_F(AllianceMemberSettingTest, TheLeaderPromotesDemotesAndExpels) {
  lead();
  Member member = firstOf(gAllianceRank::R3);
  show(member);
  choose("Promote");
  EXPECT_TRUE(reads("from 3 to 4"));
  EXPECT_EQ(member.minfo().rank(), 3) << "it is asked first";
  confirm();
  EXPECT_EQ(member.minfo().rank(), 4);
  choose("Demote");
  EXPECT_TRUE(reads("from 4 to 3"));
  confirm();
  EXPECT_EQ(member.minfo().rank(), 3);
  module<KingdomMapCell>().localQueueMgr.marches.clear();  // nobody is in a rally
  choose("Expel");
  confirm();
  EXPECT_NE(member.minfo().aid(), module<allianceMgr>().getOwnAid());
  EXPECT_FALSE(isShown("Node_spine"));
}

TEST_F(AllianceMemberSettingTest, ConfirmingForAMemberWhoChangedMeanwhileSendsNothing) {
  lead();
  Member member = firstOf(gAllianceRank::R3);
  show(member);
  choose("Promote");
  // The question was about 3 to 4. Had confirm() acted on it, the rank would no longer be 5.
  member.minfo().rank(gAllianceRank::R5);
  VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  step(0.2);
  confirm();
  EXPECT_EQ(member.minfo().rank(), gAllianceRank::R5);
}

// A player who sees nothing happen taps "Promote" again while the first answer is still on its way.
TEST_F(AllianceMemberSettingTest, ALateAnswerPromotesNobodyFurtherThanTheQuestionSays) {
  lead();
  Member member = firstOf(gAllianceRank::R2);
  show(member);
  // The first answer comes 3 s after its confirm(), so the second question still says 2 to 3, yet
  // the rank is 3 by the time it is confirmed. A request for simply one step up would end at 4.
  replies({.seconds = 3});
  choose("Promote");
  confirm();
  choose("Promote");
  EXPECT_TRUE(reads("from 2 to 3"));
  step(3);
  confirm();
  step(3);
  EXPECT_EQ(member.minfo().rank(), gAllianceRank::R3);
}

TEST_F(AllianceMemberSettingTest, ALatePageOfTheMemberBeforeIsntShownAsThisOnes) {
  const Member before = firstOf(gAllianceRank::R3), member = firstOf(gAllianceRank::R2);
  // The first page is requested about 1.3 s before the second, so both answers fall into the last
  // step(5), the outdated one first. Exactly one page may open, with the uid of the second member.
  replies({.seconds = 3});
  show(before);
  tap("Panel_touch");
  VornDRemoveAllPanelFromManager();
  step(1);
  show(member);
  tap("Panel_touch");
  step(5);
  const std::vector<Args> pages = opened("lordView");
  ASSERT_EQ(pages.size(), 1u);
  EXPECT_EQ(pages[0][0]["base"]["uid"], member.minfo().uid());
}

TEST_F(AllianceMemberSettingTest, TwoQuickTapsAcceptAnApplicantAndDontAskToPromoteHim) {
  lead();
  const Member applicant = firstOf(gAllianceRank::R0);
  show(applicant);
  const Node& pressed = beside("Accept", "Button_icon");
  // The place is worked out before the first tap because Accept gives way to other operations. The
  // tap 0.2 s later must have no effect, while choose() after a further 0.3 s works again.
  const Point at = pressed.toWorld(Point{pressed.width() / 2, pressed.height() / 2});
  tapAt(at);
  step(0.2);
  EXPECT_TRUE(reads("Promote"));
  tapAt(at);
  step(0.3);
  EXPECT_FALSE(reads("from 1 to 2"));
  choose("Promote");
  EXPECT_TRUE(reads("from 1 to 2"));
}

TEST_F(AllianceMemberSettingTest, AnApplicantWhomOthersHaveAnsweredIsNoMember) {
  constexpr int kOtherAid = 3106;
  for (const bool isTaken : {true, false}) {
    begin();
    lead();
    const Member applicant = firstOf(gAllianceRank::R0);
    show(applicant);
    // An update that changes nothing about the applicant must leave the panel open, so the closing
    // below is due to the answer and not to the message alone.
    VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");
    step(0.2);
    EXPECT_TRUE(reads("Accept"));
    if (isTaken) {
      realmWorld& world = module<realmWorld>();
      world.enter(applicant, *world.alliance(kOtherAid), gAllianceRank::R1);
    } else {
      module<allianceMgr>().reqRejectApplication(applicant.minfo().uid());
    }
    VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");
    step(0.2);
    EXPECT_FALSE(isShown("Node_spine")) << isTaken;
  }
}

TEST_F(AllianceMemberSettingTest, OnlyOperationsThatTheRankAllowsAreOffered) {
  own().minfo().rank(gAllianceRank::R1);
  show(firstOf(gAllianceRank::R3));
  EXPECT_TRUE(reads("Reinforce"));
  for (const char* operation : {"Promote", "Demote", "Expel", "Hand over"})
    EXPECT_FALSE(reads(operation)) << operation;
  begin();
  open("allianceMemberSetting", {module<realmWorld>().lords()[3], false});
  step(0.2);
  EXPECT_FALSE(reads("Reinforce"));
  EXPECT_TRUE(reads("Mail"));
}

TEST_F(AllianceMemberSettingTest, AnOfficerIsRelievedAndNotDemoted) {
  lead();
  const OfficerPost post = module<memberMgr>().getOfficer()[gAllianceOfficerType::DIPLOMATIST];
  // An officialuid of 0 marks a vacant post. `post` reads the live record, so the same variable
  // shows the relief.
  ASSERT_NE(post.officialuid(), 0);
  show(*module<memberMgr>().getMember(post.officialuid()));
  EXPECT_FALSE(reads("Demote"));
  choose("Relieve");
  EXPECT_TRUE(reads("of the post of Diplomat"));
  confirm();
  EXPECT_EQ(post.officialuid(), 0);
}

TEST_F(AllianceMemberSettingTest, AnOfficerOfAnotherAllianceHasHisPostToo) {
  const realmWorld& world = module<realmWorld>();
  open("allianceMemberSetting",
       {world.members(*world.alliance(3106))[1], false, gAllianceOfficerType::PLANNER});
  EXPECT_EQ(text("Text_officerName"), "Planner");
}

// Below the buttons of the second edition there is room for a word, not for a sentence.
TEST_F(AllianceMemberSettingTest, WhatCanBeDoneWithAnOfficerIsLegible) {
  for (const char* language : {"de", "fr", "sv", "tr"}) {
    begin({.edition = "zym", .language = language});
    lead();
    show(*module<memberMgr>().getMember(module<memberMgr>().getOfficer()[1].officialuid()));
    for (int i = 1; i <= 3; ++i) {
      const Node& name =
          node("CCS_allianceSettingIcon_right_" + std::to_string(i)).at("Text_title");
      // scaleX measures the fit: a name may be narrowed by less than a tenth.
      EXPECT_GT(name.scaleX(), 0.9) << language << ": " << text(name);
    }
  }
}

TEST_F(AllianceMemberSettingTest, AMailToAnExpelledMemberDoesNotNameTheAlliance) {
  lead();
  Member member = firstOf(gAllianceRank::R3);
  module<allianceMgr>().reqExpelMember(member.minfo().uid());
  // The expelled member is still linked to the alliance by an application; the mail's title must
  // be the bare nickname all the same.
  member.table.set("curApplyList", Table::list({module<allianceMgr>().getOwnAid()}));
  show(member);
  choose("Mail");
  EXPECT_EQ(text("Text_title"), member.uinfo().nickName());
}

// A leader who has been away for more than seven days can be replaced, by members of rank 4 or 5.
TEST_F(AllianceMemberSettingTest, TakesOverFromAnAbsentLeader) {
  own().minfo().rank(gAllianceRank::R4);
  Member leader = firstOf(gAllianceRank::R6);
  // 7 * 24 * 3600 = 604800 is exactly seven days and not yet enough; one second more brings the
  // question.
  leader.uinfo().online(604800);
  show(leader);
  choose("Take over");
  EXPECT_TRUE(reads("once the leader has been away"));
  leader.uinfo().online(604801);
  show(leader);
  choose("Take over");
  EXPECT_TRUE(reads("for more than 7 days. Take over"));

  // The leader is still 604801 s away here, so the player's own rank alone decides.
  for (auto [rank, isEligible] : {std::pair{5, true}, {4, true}, {3, false}, {1, false}}) {
    own().minfo().rank(rank);
    EXPECT_EQ(allianceSettingIcon::checkReplaceLeaderCondition(), isEligible) << rank;
  }
}

}  // namespace
