/*
 * Answers the alliance's requests for help in the embassy, first a single one and then all the
 * rest, and checks the list, the honour earned and the text shown once nobody is left.
 */
#include "app/state/allianceWorks/allianceHelp.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

class EmbassyViewTest : public ClientTest {
 protected:
  int requests() { return module<allianceHelp>().getHelpList().totalhelplist().size(); }
};

TEST_F(EmbassyViewTest, HelpingEarnsHonourUntilNobodyWaits) {
  open("embassyView");
  step(0.2);
  ASSERT_EQ(requests(), 5);
  tap(beside("Upgrades the Castle to level 19", "Button_help"));
  step(0.2);
  EXPECT_EQ(requests(), 4);
  EXPECT_GT(module<allianceHelp>().getHonorData(), 0);
  EXPECT_TRUE(reads("/2,000"));
  tap("Button_helpAll");
  step(0.2);
  EXPECT_TRUE(reads("Nobody needs help right now."));
  // With an empty list the button has nothing left to do, so it must be disabled.
  EXPECT_FALSE(dynamic_cast<Button&>(node("Button_helpAll")).isEnabled());
}
