/*
 * Checks the strikes that an alliance has suffered and can pay back: their order, the reward view,
 * the badge for new ones, and which attackers stay listed. Some tests build records by hand or
 * send messages to an open view. The others let lords strike through the realm's strikes functions
 * and then read getStrikeList and getRedCount, which must agree with each other. sortedStrikes
 * turns the list's table into records in order of reward and time.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceCounterAttack/strikes.h"
#include "app/realm/allianceWorks/strikes.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"

namespace {

class AllianceCounterAttackTest : public ClientTest {
 protected:
  static Table strike(const char* name, double lost, double time) {
    // The time also serves as the uid, so strikes with different times count as those of different
    // players.
    return {{"nUid", time}, {"strName", name}, {"nLostPower", lost}, {"nUpdateTime", time}};
  }
};

TEST_F(AllianceCounterAttackTest, RichestRewardFirstThenTheLatest) {
  // The loss of 1e9 brings the highest reward and puts "rich" first. The other two are equal at
  // 1000, so the later time, 3 against 1, puts "new" before "old".
  Table strikes{
      {"1", strike("old", 1000, 1)}, {"2", strike("rich", 1e9, 2)}, {"3", strike("new", 1000, 3)}};
  std::string order;
  for (const StrikeRecord& s : sortedStrikes(strikes)) order += s.strName() + " ";
  EXPECT_EQ(order, "rich new old ");
}

TEST_F(AllianceCounterAttackTest, ShowsSixteenVictims) {
  for (int count : {4, 16, 17}) {
    Table victims;
    for (int i = 1; i <= count; ++i)
      victims.set("v" + std::to_string(i), Table{{"name", "V" + std::to_string(i)}, {"time", i}});
    Table record = strike("foe", 1000, 1);
    record.set("mapVictims", victims);
    open("allianceCounterAttackRewardView", {record});
    EXPECT_EQ(text("Text_victim1"), "V" + std::to_string(count));
    // The latest victim comes first. With 4 the sixteenth place stays empty, with 16 it holds the
    // earliest, V1, and with 17 it shows dots in place of the two that no longer fit.
    EXPECT_EQ(text("Text_victim16"), count == 4 ? "" : count == 16 ? "V1" : "...") << count;
  }
}

TEST_F(AllianceCounterAttackTest, FollowsTheListAndClearsTheBadge) {
  open("allianceCounterAttackView");
  EXPECT_FALSE(isShown("Center_Text_none"));
  tap("Button_view");
  EXPECT_TRUE(reads("pay for it!"));
  // An empty list arrives while the reward view is open on one of its strikes. The player must be
  // told, and the list behind it must become empty too.
  VornDSendMessage("MESSAGE_ALLIACNE_COUNTER_ATTACK", {{"redata", Table{{"data", Table()}}}});
  step(0.1);
  EXPECT_TRUE(reads("This has changed in the meantime."));
  EXPECT_TRUE(isShown("Center_Text_none"));
  tap("Button_close");
  step(0.1);
  // Closing the view marks the strikes as seen.
  EXPECT_EQ(module<allianceCounterAttackCtrl>().getRedCount(), 0);
}

// The damage that a player can do in a day is limited: the soldiers in a city make up a tenth of
// its lord's power at most, and are replaced within a day.
TEST_F(AllianceCounterAttackTest, NoRewardTakesMoreThanAFewDays) {
  const Table strikes = module<allianceCounterAttackCtrl>().getStrikeList();
  for (const StrikeRecord& strike : sortedStrikes(strikes)) {
    const StrikeGoal goal = strikeGoal(strike);
    const double atHome = module<realmWorld>().lord(strike.nUid())->uinfo().totalFc() / 10;
    // What is still to be done must stay below four days' worth of damage. For a lord with a power
    // of 1,000,000, at most 100,000 are at home, so less than 400,000 may be missing.
    EXPECT_LT(goal.hurt - goal.achieved, 4 * atHome) << strike.strName();
  }
}

TEST_F(AllianceCounterAttackTest, NoMoreStrikesAreNewThanAreListed) {
  const realmWorld& world = module<realmWorld>();
  // Everybody outside the player's alliance strikes, which may be more than the list keeps. The
  // badge must not count those that were dropped.
  for (const Member& lord : world.lords())
    if (lord.minfo().aid() != world.own().minfo().aid()) strikes::suffered(lord, world.own(), 1000);
  const allianceCounterAttackCtrl& strikes = module<allianceCounterAttackCtrl>();
  EXPECT_EQ(strikes.getRedCount(), strikes.getStrikeList().count());
}

// A strike that has been paid back isn't counted as new, even if the player never looked at the
// list.
TEST_F(AllianceCounterAttackTest, AnAttackerWhoWasStruckBackIsNoLongerCountedAsNew) {
  const allianceCounterAttackCtrl& strikes = module<allianceCounterAttackCtrl>();
  const int before = strikes.getRedCount();
  for (const Member& lord : module<realmWorld>().lords())
    if (!lord.minfo().aid()) {
      strikes::suffered(lord, module<realmWorld>().own(), 1000);
      EXPECT_EQ(strikes.getRedCount(), before + 1);
      // Far more damage than a loss of 1000 calls for, so the strike is paid back in one go.
      strikes::dealtBack(lord, 1e9);
      EXPECT_EQ(strikes.getRedCount(), before);
      break;
    }
}

// Striking back takes some days. Attacks by others in the meantime must not push the first attacker
// off the list.
TEST_F(AllianceCounterAttackTest, AnAttackerWhoIsBeingStruckBackStaysOnTheList) {
  const realmWorld& world = module<realmWorld>();
  const allianceCounterAttackCtrl& strikes = module<allianceCounterAttackCtrl>();
  const StrikeRecord first = sortedStrikes(strikes.getStrikeList()).front();
  step(1);
  // A damage of 1 begins the revenge without completing it, which is the state that must protect
  // the attacker's place.
  strikes::dealtBack(*world.lord(first.nUid()), 1);
  // Counts only lords who pass the other two conditions, because ++others comes last. Since it
  // must stay below 20, up to 19 others strike after the first attacker.
  int others = 0;
  for (const Member& lord : world.lords())
    if (lord.minfo().aid() != world.own().minfo().aid() && lord.minfo().uid() != first.nUid() &&
        ++others < 20)
      strikes::suffered(lord, world.own(), 1000);
  EXPECT_TRUE(strikes.getStrikeList().byId(first.nUid()).isTable());
}

TEST_F(AllianceCounterAttackTest, AnAttackerWhoHasJoinedTheAllianceIsNotStruckBack) {
  const allianceCounterAttackCtrl& strikes = module<allianceCounterAttackCtrl>();
  realmWorld& world = module<realmWorld>();
  const int count = strikes.getStrikeList().count();
  const StrikeRecord first = sortedStrikes(strikes.getStrikeList()).front();
  const Member striker = *world.lord(first.nUid());
  // The striker changes sides without any new strike. His record must disappear just because he is
  // now a member, which shortens the list by one.
  world.leave(striker);
  world.enter(striker, *world.alliance(world.own().minfo().aid()), gAllianceRank::R1);
  EXPECT_EQ(strikes.getStrikeList().count(), count - 1);
}

TEST_F(AllianceCounterAttackTest, SecondEditionCountsTheGoldLikeAnItem) {
  begin({.edition = "zym"});
  open("allianceCounterAttackRewardView");
  EXPECT_EQ(text("Text_gold"), "x400");
}

}  // namespace
