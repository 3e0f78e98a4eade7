// What the pyramid war shows in each of its states.
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

namespace {

namespace Season = gRegularSeasonState;
namespace Own = gRegularSeasonAllianceState;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

TEST_F(ClientTest, ThePyramidWarShowsWhereItStands) {
  // One row gives the state of the season and of the own alliance, then the phase, the text and
  // whether a countdown is expected.
  struct Case {
    int season, own;
    PyramidPhase shown;
    const char* text;
    bool hasCountdown;
  };
  // The same own state can mean different things: PREPARE is Unknown while alliances sign up, but
  // Preparing once the round runs. Texts are shared as well: Unknown has the text of NotOpen, and
  // NoOpponent and Fought have that of NotInRound, so the phase and the text are checked
  // separately.
  for (const Case& c : std::initializer_list<Case>{
           {Season::NOT_OPEN, Own::NOT_APPLY, PyramidPhase::NotOpen, "common_text_3303", false},
           {Season::WAIT_OPEN, Own::NOT_APPLY, PyramidPhase::SeasonComing, "common_text_3304",
            true},
           {Season::APPLY_ING, Own::NOT_APPLY, PyramidPhase::SigningUp, "common_text_3305", true},
           {Season::APPLY_ING, Own::APPLY_ED, PyramidPhase::SignedUp, "common_text_3306", true},
           {Season::APPLY_ING, Own::PREPARE, PyramidPhase::Unknown, "common_text_3303", false},
           {Season::WAIT_APPLY_NEXT, Own::NOT_APPLY, PyramidPhase::NotInRound, "common_text_3307",
            true},
           {Season::WAIT_APPLY_NEXT, Own::APPLY_ED, PyramidPhase::SignedUp, "common_text_3306",
            true},
           {Season::WAIT_APPLY_NEXT, Own::NOT_MATCH, PyramidPhase::NoOpponent, "common_text_3307",
            true},
           {Season::WAIT_APPLY_NEXT, Own::PREPARE, PyramidPhase::Preparing, "common_text_3308",
            true},
           {Season::WAIT_APPLY_NEXT, Own::RUNNING, PyramidPhase::Fighting, "common_text_3309",
            true},
           {Season::WAIT_APPLY_NEXT, Own::FINISH, PyramidPhase::Fought, "common_text_3307", true},
           {Season::FINISH, Own::NOT_APPLY, PyramidPhase::SeasonOver, "common_text_3310", false}}) {
    // All rows fail at the same lines, so the trace tells which pair of states was set.
    SCOPED_TRACE(std::to_string(c.season) + " " + std::to_string(c.own));
    war().setState(c.season, c.own);
    EXPECT_EQ(pyramidClientModule::getShowState().phase, c.shown);
    const auto description = pyramidClientModule::getDesFromState();
    EXPECT_EQ(description.key, c.text);
    // A missing countdown and one of zero both count as none.
    EXPECT_EQ(description.left.value_or(0) > 0, c.hasCountdown);
  }
  // An alliance without a slot isn't in this round, and waits for the next.
  war().setState(Season::APPLY_ING, Own::APPLY_ED);
  // The own state still says APPLY_ED, but without any slot the phase must not be SignedUp.
  war().setSignUpInfo({});
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::NotInRound);
  // The countdown runs to the end of the current sign-up, when the next step of the season comes.
  EXPECT_EQ(pyramidClientModule::getShowState().left, war().getLeftTime(Season::APPLY_ING));

  // No round follows the last one.
  war().setState(Season::WAIT_APPLY_NEXT, Own::FINISH);
  // In the table above the same pair of states shows Fought with a countdown; in the last round
  // there is nothing to count down to and the text falls back to that of a closed season.
  war().setRound(war().regularTotalRound());
  EXPECT_FALSE(pyramidClientModule::getShowState().left);
  EXPECT_EQ(pyramidClientModule::getDesFromState().key, "common_text_3303");
}

TEST_F(ClientTest, ThePyramidWarShowsWhoCanNotTakePart) {
  war().setState(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  // Being in no alliance outranks the own state PREPARE, which would otherwise show Preparing.
  module<realmWorld>().leave(module<realmWorld>().own());
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::NoAlliance);
  EXPECT_TRUE(pyramidClientModule::getShowState().queue.isEmpty());
  // The player is still in no alliance, so the result shows that the open state is looked at
  // before the alliance: an empty one gives Unknown and a closed one NotOpen.
  war().setOpenState({});
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::Unknown) << "not known yet";
  war().setOpenState(gPyramidWarOpenState::NOT_OPEN);
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::NotOpen);
  // Unlike the season state NOT_OPEN in the first table, a war that isn't open yet does have a
  // countdown.
  EXPECT_GT(pyramidClientModule::getShowState().left, 0) << "until it opens";
}

TEST_F(ClientTest, ThePostSeasonConcernsWhoFightsInIt) {
  using namespace ePyramidWarState;
  // Sets the regular season to a state that shows NotInRound, so that this phase below means that
  // the post-season had nothing to show.
  war().setState(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY);
  struct Case {
    int state, own;
    PyramidPhase shown;
  };
  for (const Case& c :
       {Case{APPLY_ING, 0, PyramidPhase::NotInRound}, Case{DRAW_LOTS, 0, PyramidPhase::AreaDraw},
        Case{DOUBLE_LOST, ePyramidWarCsAState::MATCHING, PyramidPhase::Matching},
        Case{DOUBLE_LOST, ePyramidWarCsAState::PREPARE, PyramidPhase::BetweenMatches},
        Case{DOUBLE_LOST, ePyramidWarCsAState::SHOW_ENEMY, PyramidPhase::PostSeasonPreparing},
        Case{CS_DRAW_LOTS, 0, PyramidPhase::BracketDraw},
        Case{CHAMPIONSHIP, ePyramidWarCsAState::RUNNING, PyramidPhase::PostSeasonFighting},
        Case{CHAMPIONSHIP, ePyramidWarCsAState::FINISH, PyramidPhase::Out},
        Case{END, 0, PyramidPhase::NotInRound}}) {
    postSeason().setState(c.state);
    // An own state of 0 in the table means that the one following from setState is kept.
    if (c.own) postSeason().setAllianceState(c.own);
    EXPECT_EQ(pyramidClientModule::getShowState().phase, c.shown) << c.state << " " << c.own;
  }
  postSeason().setState(DRAW_LOTS);
  // Drawing the lot changes AreaDraw to AreaDrawn although the state of the post-season stays the
  // same.
  postSeason().reqPwHcGroupDrowLots();
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::AreaDrawn);
  postSeason().setState(CS_DRAW_LOTS);
  // The same state showed BracketDraw before; an alliance outside the best sixteen falls back to
  // the regular season.
  postSeason().setProgress({{"isTop16", false}});
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::NotInRound)
      << "out of the championship";

  // During the post-season an officer still sees the sign-up for the regular season, and a member
  // who doesn't fight in the post-season sees the regular season.
  war().setState(Season::APPLY_ING, Own::NOT_APPLY);
  postSeason().setState(DRAW_LOTS);
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::SigningUp);
  // With no fighters chosen the player isn't one of them, so DRAW_LOTS no longer shows AreaDraw to
  // him.
  postSeason().setMembers({});
  war().setState(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY);
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::NotInRound)
      << "doesn't fight in it";
}

TEST_F(ClientTest, TheOlderPlayoffsTellTheirState) {
  using namespace gPostSeasonState;
  namespace Playoffs = gPostSeasonAllianceState;
  // Here `shown` is the number of the phase and `code` tells the own alliance's part in it; each
  // has its own text, and an empty text means that nothing is shown.
  struct Case {
    int state, own, round, shown, code;
    const char *text, *ownText;
  };
  // The round matters as much as the states. APPLY_ING shows phase 3 in round 3 and phase 4 in
  // round 4, and an alliance that has finished gets code 36 with a text in round 4, but code 0
  // without one in round 5.
  for (const Case& c : std::initializer_list<Case>{
           {NOT_OPEN, Playoffs::NOT_APPLY, 1, 1, 31, "common_text_699", ""},
           {WAIT_OPEN, Playoffs::NOT_APPLY, 1, 2, 31, "common_text_4065", ""},
           {APPLY_ING, Playoffs::NOT_APPLY, 3, 3, 31, "common_text_3996", "common_text_3999"},
           {APPLY_ING, Playoffs::APPLY_ED, 4, 4, 32, "common_text_3997", "common_text_4000"},
           {WAIT_APPLY_NEXT, Playoffs::FINISH, 4, 4, 36, "common_text_3997", "common_text_3652"},
           {WAIT_APPLY_NEXT, Playoffs::FINISH, 5, 5, 0, "common_text_3998", ""},
           {WAIT_APPLY_NEXT, Playoffs::NOT_MATCH, 5, 5, 0, "common_text_3998", ""},
           {FINISH, Playoffs::NOT_APPLY, 5, 6, 31, "", "common_text_3999"}}) {
    SCOPED_TRACE(std::to_string(c.state) + " " + std::to_string(c.own));
    war().setPlayoffs(c.state, c.own, c.round);
    const auto show = pyramidClientModule::getPostSeasonShowState();
    EXPECT_EQ(show.phase, c.shown);
    EXPECT_EQ(show.allianceCode, c.code);
    const auto description = pyramidClientModule::getDesFromPostSeasonState();
    EXPECT_EQ(description.key, c.text);
    EXPECT_EQ(description.allianceKey, c.ownText);
  }
}

TEST_F(ClientTest, TheWayIntoThePyramidWar) {
  // Asked without a callback, the menu opens its view; with a callback, as below, it calls that at
  // once.
  askModule("pyramidClientModule", "popSelectMenu");
  EXPECT_EQ(opened(), "pyramidSelectView");
  int entered = 0;
  const Fn<void()> enter = [&] { ++entered; };
  pyramidClientModule::popSelectMenu(enter);
  EXPECT_EQ(entered, 1);
  // In either of these places the callback must not run, so the counter stays at 1 and the player
  // reads a message instead.
  for (int ground :
       {gPlayerBattleGround::PYRAMID, gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM}) {
    records("lordInfo").set("battleGround", ground);
    pyramidClientModule::popSelectMenu(enter);
  }
  EXPECT_EQ(entered, 1);
  step(0.1);
  EXPECT_TRUE(reads("Not possible in an enemy kingdom."));
}

}  // namespace
