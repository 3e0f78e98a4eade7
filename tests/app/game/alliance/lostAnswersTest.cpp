#include "unheardOrder.h"

TEST_P(UnheardOrderTest, ShowsAsDone) {
  open(GetParam().screen);
  step(1);
  replies({.isAnswerLost = true});
  for (const char* what : GetParam().taps) {
    tap(what);
    step(1);
  }
  EXPECT_TRUE(reads(GetParam().before)) << "nobody has answered yet";
  replies({});
  step(31);
  EXPECT_FALSE(reads(GetParam().before));
}

INSTANTIATE_TEST_SUITE_P(
    Alliance, UnheardOrderTest,
    testing::Values(UnheardOrder{"allianceUnlockMessagesView", {"Button_unlock"}, "Chiara Neri"},
                    UnheardOrder{"allianceShopView", {"Button_buy", "Button_Buy"}, "In stock: 12"},
                    UnheardOrder{"allianceGiftView", {"Tidy up", "Confirm"}, "Expired"},
                    UnheardOrder{"embassyView", {"Help all"}, "Upgrades the Castle"}));

class FirstAnswerLostTest : public ClientTest {};

TEST_F(FirstAnswerLostTest, TheSilencedComeByThemselves) {
  replies({.isLost = true});
  open("allianceUnlockMessagesView");
  step(31);
  EXPECT_FALSE(reads("Chiara Neri"));
  replies({});
  step(5);
  EXPECT_TRUE(reads("Chiara Neri"));
}
