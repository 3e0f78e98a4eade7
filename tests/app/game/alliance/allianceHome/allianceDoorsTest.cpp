/*
 * Plays through the alliance screens while answers get lost or time runs on, and checks what the
 * player can read. The tests find their way by tapping visible texts and let time pass with
 * step().
 */
#include "app/state/others/realmWorld.h"
#include "gameTest.h"

using AllianceDoorsTest = GameTest;

// Opening a screen only refreshes what the client already knows, so a player isn't told when the
// answer is lost.
TEST_F(AllianceDoorsTest, APlayerWhoOnlyLooksAroundIsNotToldOfALostAnswer) {
  for (auto [edition, entry] : {std::pair{"kest", ""},
                                {"kest", "Alliance shop"},
                                {"kest", "Treasure house"},
                                {"zym", ""},
                                {"zym", "Gifts"}}) {
    SCOPED_TRACE(std::string(edition) + " " + entry);
    play({.edition = edition});
    // An empty entry puts the alliance screen itself to the test, so its first answer is lost too.
    if (!*entry) replies({.isLost = true});
    tap("alliance");
    step(1);
    replies({.isLost = true});
    if (*entry) tap(entry);
    step(31);
    EXPECT_FALSE(reads("No answer"));
    replies({});
  }
}

TEST_F(AllianceDoorsTest, APlayerWhoIsAdmittedIsNoLongerAskedToWithdrawTheApplication) {
  module<realmWorld>().leave(module<realmWorld>().own());
  tap("alliance");
  step(1);
  tap(beside("[HBL] Harbour Lights", "Button_join"));
  step(1);
  tap("[HBL] Harbour Lights");
  step(1);
  tap("Withdraw");
  ASSERT_TRUE(reads("withdraw your application?"));
  // The open question has to go away by itself, as nothing is tapped before the check.
  clock_.step(1800);
  step(2);
  EXPECT_FALSE(reads("withdraw your application?"));
}
