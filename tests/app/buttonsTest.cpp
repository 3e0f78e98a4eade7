/*
 * Opens screens from a table and checks their buttons: greyed ones must not accept touches, and
 * the cross of a pop-up must close it. Each case starts anew with `begin`, then gives the screen
 * some time before looking at it.
 */
#include "clientTest.h"

class ButtonsTest : public ClientTest {};

TEST_F(ButtonsTest, GreyOnesTakeNoTaps) {
  for (auto [screen, button] : {std::pair{"changeSloganNode", "btnSave"},
                                {"changeAllianceRankTitleNode", "Button_change"},
                                {"evaluationOfStarsView", "Button_rate"},
                                {"marketView", "Button_trade"},
                                {"optionalPropsView", "Button_Confirm"},
                                {"sendRedPacketRechargeNext", "Button_send"},
                                {"wargemInfo", "btn_replace"},
                                {"waxLetterView", "Button_use"}}) {
    begin();
    open(screen);
    step(0.2);
    EXPECT_FALSE(node(button).isTouchEnabled()) << screen;
  }
}

TEST_F(ButtonsTest, TheCrossClosesItsPopUp) {
  const struct {
    const char *screen, *text, *cross;
  } cases[] = {{"buildUnlockPanel", "Elite Palace", "Button_close"},
               {"chatReportView", "Other", "Button_close"},
               {"collegeDetailsView", "Upgrade now", "Button_close"},
               {"eventBattleResultView", "Victory", "Center_Button_close"},
               {"redPacketGoodInfo", "OK", "Button_close"}};
  for (const auto& c : cases) {
    begin();
    open(c.screen);
    step(0.5);
    // The cross is looked up together with a text of the same pop-up, since the name alone, such
    // as "Button_close", occurs on several screens.
    tap(beside(c.text, c.cross));
    step(0.5);
    // The text stands for the whole pop-up: once it can't be read, the pop-up has gone.
    EXPECT_FALSE(reads(c.text)) << c.screen;
  }
}
