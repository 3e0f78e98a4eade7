// Signing up for the pyramid war, and choosing who fights.
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"
#include "app/game/wars/pyramidWar/pyramidBattleSignUp.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// Two sign-ups can run side by side: war() holds the regular season and
// pyramidNewPostSeasonWarCtrl the championship. The helpers put both into known states, because
// what a screen offers depends on the two together.
class PyramidTeamsTest : public ClientTest {
 protected:
  pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
  // Opens the regular sign-up alone. The championship is put back to waiting so that its team
  // doesn't mix in. The slots are the match times already signed up for, and an empty table means
  // none.
  void signUpPhase(const Table& slots) {
    module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::WAIT_OPEN);
    war().setState(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
    war().setSignUpInfo(slots);
  }
  // Opens the screen `leftSeconds` before the championship's sign-up ends. The sign-up for the next
  // regular round is open at the same time.
  void openWhileBothSignUp(double leftSeconds, bool isSignedUp) {
    auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
    // The state goes through WAIT_OPEN first, so that a new sign-up begins even when an earlier
    // call has left the championship further on. The regular season below is treated likewise.
    postSeason.setState(ePyramidWarState::WAIT_OPEN);
    postSeason.setState(ePyramidWarState::APPLY_ING);
    postSeason.setProgress({{"isSignUp", isSignedUp}});
    const double end = postSeason.getPostSeasonWarStateTime()["endTime"].num();
    // Moves the clock to the wanted distance from the end. With the end at 10000, the time at 4000
    // and 60 seconds wanted, it goes 5940 forward to 9940.
    clock_.step(end - clock_.time() - leftSeconds);
    step(1.1);
    war().setState(gRegularSeasonState::WAIT_OPEN, gRegularSeasonAllianceState::NOT_APPLY);
    war().setState(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
    war().setSignUpInfo(Table::list({2}));
    open("pyramidBattleManager", {});
    step(0.3);
  }
  // Each slot is followed by a space, so slots 2 and 5 give "2 5 ", and no sign-up gives an empty
  // text.
  std::string signedUp() {
    std::string slots;
    for (const Value& slot : war().getSignUpInfo().values()) slots += slot.text() + " ";
    return slots;
  }
  // Gives the slot of the match a member will fight in, 0 for a member without a team, and -1 when
  // nobody has that name, so a misspelt name can't pass for a free member.
  int joinNumber(const char* name) {
    for (const Table::Entry& e : war().getMembers())
      if (const PyramidAppointment member = e.value; member.nickName() == name)
        return member.joinNumber();
    return -1;
  }
};

// ---- signing up

TEST_F(PyramidTeamsTest, AnOfficerSignsTheAllianceUp) {
  signUpPhase(Table::list({2}));
  open("pyramidBattleSignUp");
  step(0.3);
  EXPECT_TRUE(reads("Teams"));
  // Nothing new is ticked yet: slot 2 was signed up before the screen opened and doesn't count as
  // a choice.
  tap("Sign Up");
  step(0.3);
  EXPECT_TRUE(reads("Choose a match time first."));
  // This time is slot 5. Together with slot 2 it uses up both teams, so the next tap must be
  // refused and leave the first choice ticked.
  tap("21:00:00-22:00:00");
  tap("04:00:00-05:00:00");
  step(0.3);
  EXPECT_TRUE(reads("too few fighters for another team")) << "forty members are two teams";
  tap("Sign Up");
  step(0.3);
  tap("OK");
  step(0.5);
  EXPECT_EQ(signedUp(), "2 5 ");
  EXPECT_TRUE(reads("Your alliance is signed up!"));
  EXPECT_FALSE(reads("Match Times"));
}

TEST_F(PyramidTeamsTest, TheOpenScreenCountsDownOnlyWhileOneCanSignUp) {
  signUpPhase({});
  open("pyramidBattleSignUp");
  step(0.3);
  EXPECT_TRUE(reads("Time left"));
  // The state changes while the screen is open, so the countdown has to go without the screen
  // being opened again.
  war().setState(gRegularSeasonState::WAIT_APPLY_NEXT, gRegularSeasonAllianceState::NOT_APPLY);
  step(1);
  EXPECT_FALSE(reads("Time left"));
}

TEST_F(PyramidTeamsTest, APlayerWhoSleepsIntoTheNextRoundCanSignUpForIt) {
  signUpPhase(Table::list({2}));
  open("pyramidBattleSignUp");
  step(0.3);
  ASSERT_TRUE(isShown("Img_signed_tip"));
  // The server is silent from here, so the open screen has to notice the new round by the clock.
  replies({.isLost = true});
  // Passes the end of this sign-up by five days of 86400 seconds, which lands in the sign-up of
  // the next round. The ASSERT below makes sure of that.
  clock_.step(war().getLeftTime(gRegularSeasonState::APPLY_ING) + 5 * 86400);
  step(2);
  ASSERT_TRUE(war().isTeamManagerOperatable());
  EXPECT_FALSE(reads("Time left: 00:00:00"));
  EXPECT_FALSE(isShown("Img_signed_tip")) << "that was the last round";
  EXPECT_TRUE(reads("0/2"));
}

TEST_F(PyramidTeamsTest, APlayerWhoTapsBeforeTheAnswerReadsThatNoneHasCome) {
  signUpPhase({});
  replies({.isLost = true});
  open("pyramidBattleSignUp");
  // The request for the sign-up data has gone unanswered by now, and the button must say so
  // instead of working with data that never came.
  step(31);
  tap("Sign Up");
  EXPECT_TRUE(reads("No answer yet."));
}

TEST_F(PyramidTeamsTest, ARefusedSignUpKeepsTheScreenAndUnticksIt) {
  signUpPhase({});
  open("pyramidBattleSignUp");
  step(0.3);
  tap("21:00:00-22:00:00");
  // The state is set again between the choice and the sign-up, so the ticked time has to outlast
  // such an update.
  war().setState(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
  tap("Sign Up");
  step(0.3);
  // Set after the question has opened, so that the refusal meets the sign-up itself.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("OK");
  step(0.3);
  replies({});
  EXPECT_TRUE(reads("Match Times"));
  EXPECT_FALSE(reads("Your alliance is signed up!"));
}

TEST_F(PyramidTeamsTest, WhoMaySignUp) {
  // The tip is part of the message that explains a refusal; an empty one stands for a player who
  // may sign up.
  struct Case {
    const char* tip;
    // A plain function pointer takes only lambdas that capture nothing, which is why the cases
    // call module<>() and not war().
    void (*arrange)();
  };
  for (const Case& c :
       {Case{"", [] {}},
        Case{"hasn't opened yet",
             [] { module<pyramidWarCtrl>().setOpenState(gPyramidWarOpenState::NOT_OPEN); }},
        Case{"Only officers", [] { module<memberMgr>().clearOfficers(); }},
        Case{"",
             [] {
               // The rank R6 is enough by itself, even for a player who holds no office.
               module<memberMgr>().clearOfficers();
               module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
             }},
        Case{"can't sign up now",
             [] {
               module<pyramidWarCtrl>().setState(gRegularSeasonState::APPLY_ING,
                                                 gRegularSeasonAllianceState::APPLY_ED);
               module<pyramidWarCtrl>().setSignUpInfo({});
             }},
        Case{"too few fighters", [] {
               // Both teams that forty members allow are taken already.
               module<pyramidWarCtrl>().setSignUpInfo(Table::list({1, 2}));
             }}}) {
    // Every case starts from a new game, since the changes made by one would otherwise carry over
    // to the next.
    begin();
    signUpPhase({});
    c.arrange();
    // An empty tip begins with the terminating zero, so !*c.tip is true exactly where permission
    // is expected.
    EXPECT_EQ(pyramidBattleSignUp::checkRight(), !*c.tip) << c.tip;
    step(0.2);
    if (*c.tip) EXPECT_TRUE(reads(c.tip));
  }
}

// ---- the teams

TEST_F(PyramidTeamsTest, WhoMaySeeTheTeams) {
  namespace Season = gRegularSeasonState;
  namespace Own = gRegularSeasonAllianceState;
  struct Case {
    int season, own;
    bool isSignedUp, isAllowed;
  };
  // During the sign-up it matters whether the alliance has a slot. After it the teams stay visible
  // while the alliance is unmatched or fighting, but not when it has finished or never applied,
  // even though a slot is still set.
  for (const Case& c : {Case{Season::APPLY_ING, Own::NOT_APPLY, false, false},
                        Case{Season::APPLY_ING, Own::NOT_APPLY, true, true},
                        Case{Season::APPLY_ING, Own::APPLY_ED, true, true},
                        Case{Season::WAIT_APPLY_NEXT, Own::NOT_MATCH, true, true},
                        Case{Season::WAIT_APPLY_NEXT, Own::RUNNING, true, true},
                        Case{Season::WAIT_APPLY_NEXT, Own::FINISH, true, false},
                        Case{Season::WAIT_APPLY_NEXT, Own::NOT_APPLY, true, false},
                        Case{Season::FINISH, Own::APPLY_ED, true, false}}) {
    // Keeps the championship closed, so that the regular season alone decides.
    module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::WAIT_OPEN);
    war().setState(c.season, c.own);
    war().setSignUpInfo(c.isSignedUp ? Table::list({2}) : Table());
    EXPECT_EQ(pyramidBattleManager::checkRight(true), c.isAllowed) << c.season << " " << c.own;
  }
}

TEST_F(PyramidTeamsTest, OfficersMoveMembersBetweenTeams) {
  signUpPhase(Table::list({2, 5}));
  open("pyramidBattleManager");
  step(0.3);
  ASSERT_EQ(joinNumber("Wei_Zhang"), 0);
  tap(beside("Wei_Zhang", "Button_itemOpen"));
  step(0.3);
  // The number is the slot of the match, not the position of the tab: the first tab is slot 2, the
  // second slot 5.
  EXPECT_EQ(joinNumber("Wei_Zhang"), 2);

  tap("Button_Team_2");
  step(1.5);
  // Members of other teams are at the end of the list.
  dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_manager")).jumpToBottom();
  step(0.1);
  // She is already in the team of slot 2, so adding her here would take her from it. That is why
  // the game asks first.
  tap(beside("Ragnhild", "Button_itemOpen"));
  step(0.3);
  EXPECT_TRUE(reads(
      "Move this member from Saturday, 10:00-11:00 (UTC+3) to Saturday, 21:00-22:00 (UTC+3)?"));
  tap("OK");
  step(0.3);
  EXPECT_EQ(joinNumber("Ragnhild"), 5);
  dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_manager")).jumpToTop();
  step(0.1);
  tap(beside("Ragnhild", "Button_itemClose"));
  step(0.3);
  EXPECT_EQ(joinNumber("Ragnhild"), 0);

  tap("Appoint the Best");
  step(0.3);
  EXPECT_TRUE(reads("The strongest free members are in the team."));
  // The alliance has two slots, so the third team can be looked at but has no match.
  tap("Button_Team_3");
  step(0.3);
  EXPECT_TRUE(reads("Your alliance isn't signed up with this team."));
}

TEST_F(PyramidTeamsTest, OnlyOneHeadingIsShownWhileTheMembersAreLoading) {
  signUpPhase(Table::list({2}));
  // Without answers the screen stays in its loading state, where both headings could show at once.
  replies({.isLost = true});
  open("pyramidBattleManager");
  step(1);
  EXPECT_TRUE(isShown("Image_centerBar"));
  EXPECT_FALSE(isShown("Image_centerBar_Post_Season"));
}

TEST_F(PyramidTeamsTest, BonusesAreShownOnlyOfATeamThatIsKnown) {
  signUpPhase(Table::list({2}));
  // Answers take three seconds: the first tap comes after one, while the team is unknown, and the
  // second after five in all.
  replies({.seconds = 3});
  open("pyramidBattleManager");
  step(1);
  tap("Button_Team_Attr");
  step(1);
  EXPECT_EQ(opened("allianceTeamAttrMemberForBattleView").size(), 0u) << "of nobody";
  step(3);
  tap("Button_Team_Attr");
  const std::vector<Args> shown = opened("allianceTeamAttrMemberForBattleView");
  ASSERT_EQ(shown.size(), 1u);
  // The first argument of the opened screen is the list of members, which must not be empty.
  EXPECT_FALSE(shown[0][0].table().isEmpty());
}

TEST_F(PyramidTeamsTest, NewsOfTheTeamsLeavesTheQuestionAsItIs) {
  signUpPhase(Table::list({2, 5}));
  open("pyramidBattleManager");
  step(0.3);
  tap("Button_Team_2");
  step(1.5);
  dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_manager")).jumpToBottom();
  step(0.1);
  tap(beside("Ragnhild", "Button_itemOpen"));
  step(0.3);
  // The news arrives while the question is open. "OK" must still move the member that was asked
  // about.
  VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE");
  step(0.1);
  tap("OK");
  step(0.3);
  EXPECT_EQ(joinNumber("Ragnhild"), 5);
}

TEST_F(PyramidTeamsTest, TheTeamsThatAreOpenFollowTheSeason) {
  signUpPhase(Table::list({2}));
  open("pyramidBattleManager");
  step(0.3);
  ASSERT_EQ(joinNumber("Mali_D"), 0);
  // Ends the sign-up with a team that isn't full. The open screen must show the member added to it
  // without being opened again.
  war().setState(gRegularSeasonState::WAIT_APPLY_NEXT, gRegularSeasonAllianceState::PREPARE);
  step(0.3);
  EXPECT_TRUE(reads("Mali_D")) << "other officers have filled the team";
}

TEST_F(PyramidTeamsTest, TheTeamOfThePostSeasonGoesWhenTheAllianceIsNotAmongTheBest) {
  realmWorld& world = module<realmWorld>();
  // With a strength of 1 for each member the alliance drops down the ranking. The refresh is
  // needed to bring its totals in line with the changed members.
  for (const Member& member : world.members(*world.alliance(3100))) member.uinfo().totalFc(1);
  world.refresh(*world.alliance(3100));
  openWhileBothSignUp(60, true);
  tap("Button_Team_4");
  // Uses up the 60 seconds that were left, so the championship's sign-up ends with its tab
  // selected. The screen must then fall back to a team that still has a match.
  clock_.step(60);
  step(1.1);
  EXPECT_FALSE(isShown("Button_Team_4"));
  EXPECT_TRUE(reads("Match time: Saturday"));
}

// Members of the championship's team fight only there.
TEST_F(PyramidTeamsTest, AnAllianceWhoseMembersAreAllInTheChampionshipDoesNotFight) {
  namespace Own = gRegularSeasonAllianceState;
  struct Case {
    bool areAllSent;
    Table slots;  // for which the player signs the alliance up
    const char* signedUp;
    int own;
  };
  // An alliance that hasn't signed up is entered for slot 2 when the sign-up ends, provided it has
  // free members. If all are in the championship it stays out, and a slot chosen earlier remains
  // but gets no match.
  for (const Case& c : {Case{false, {}, "2 ", Own::PREPARE}, Case{true, {}, "", Own::NOT_APPLY},
                        Case{false, Table::list({5}), "5 ", Own::PREPARE},
                        Case{true, Table::list({5}), "5 ", Own::NOT_MATCH}}) {
    begin();
    module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::CHAMPIONSHIP);
    Table sent;
    for (const Table::Entry& member : war().getMembers())
      if (c.areAllSent || sent.size() < 20) sent.push(std::stoll(member.key.text()));
    war().setState(gRegularSeasonState::WAIT_OPEN, Own::NOT_APPLY);
    war().setState(gRegularSeasonState::APPLY_ING, Own::NOT_APPLY);
    module<pyramidNewPostSeasonWarCtrl>().setMembers(sent);
    war().setSignUpInfo(c.slots);
    // Goes two seconds past the end of the sign-up, because the alliance's state is settled there.
    clock_.step(war().getLeftTime(gRegularSeasonState::APPLY_ING) + 2);
    step(1.1);
    EXPECT_EQ(signedUp(), c.signedUp);
    EXPECT_EQ(war().regularSeasonAllianceState(), c.own) << c.areAllSent << " " << c.signedUp;
  }
}

// The next round begins an hour before the championship's sign-up ends.
TEST_F(PyramidTeamsTest, TheNewRoundsTeamStaysTheSameWhenTheChampionshipsSignUpEnds) {
  auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
  // Signed up or not, the championship must not disturb the regular team when its own sign-up
  // ends.
  for (bool isSignedUp : {true, false}) {
    openWhileBothSignUp(3000, isSignedUp);
    tap("Appoint the Best");
    const std::string team = text("Text_people");
    // The number of fighters stands inside markup, so ">0<" would be an empty team. Comparing two
    // empty teams would show nothing.
    EXPECT_EQ(team.find(">0<"), std::string::npos);
    clock_.step(3000);
    step(1.1);
    ASSERT_EQ(postSeason.getPostSeasonWarState(), ePyramidWarState::DRAW_LOTS);
    EXPECT_EQ(text("Text_people"), team);
    EXPECT_TRUE(postSeason.isSelfAppointToBattle());
  }
}

TEST_F(PyramidTeamsTest, NoTeamOfThePostSeasonIsLeftWhenItIsOver) {
  auto& postSeason = module<pyramidNewPostSeasonWarCtrl>();
  postSeason.setState(ePyramidWarState::CHAMPIONSHIP);
  open("pyramidBattleManager", {});
  step(0.3);
  EXPECT_TRUE(isShown("Button_Team_4"));
  // Five seconds past the end of the championship, counted from the time the test has reached.
  clock_.step(postSeason.getPostSeasonWarStateTime()["endTime"].num() - clock_.time() + 5);
  step(1.1);
  // A new regular round is opened so that the screen has a team to show, and only the
  // championship's tab is missing.
  war().setState(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
  war().setSignUpInfo(Table::list({2}));
  open("pyramidBattleManager", {});
  step(0.3);
  EXPECT_FALSE(isShown("Button_Team_4"));
}

TEST_F(PyramidTeamsTest, NoLockCoversTheNameOfATeam) {
  // The length and direction of the caption change with the language and the layout with the
  // edition, so each pairing is checked.
  for (const char* edition : {"kest", "zym"})
    for (const char* language : {"en", "de", "ar"}) {
      begin({.edition = edition, .language = language});
      signUpPhase(Table::list({2}));
      module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::APPLY_ING);
      open("pyramidBattleManager", {});
      step(0.3);
      auto& tab = static_cast<Button&>(node("Button_Team_4"));
      // Both boxes are in world coordinates and can be compared although the lock and the title
      // are separate nodes.
      EXPECT_FALSE(tab.at("commom_lock").worldBox().intersects(tab.title().worldBox()))
          << edition << " " << language;
    }
}

TEST_F(PyramidTeamsTest, ALowRankOnlyLooks) {
  signUpPhase(Table::list({2}));
  // Lowers the player's own rank before the screen opens. He may still open it, but neither button
  // for changing the team may appear.
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R3);
  open("pyramidBattleManager");
  step(0.3);
  EXPECT_FALSE(isShown("Button_itemOpen"));
  EXPECT_FALSE(isShown("Button_itemClose"));
}
