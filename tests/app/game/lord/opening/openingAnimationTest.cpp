/*
 * Plays the opening animation and the guide's dialogue box in the test client. The fixture turns
 * the recorded guide messages into a string of steps and a count of ends, and the tests compare
 * these after time has passed or the player has skipped.
 */
#include "app/common/panels/panelFactory.h"
#include "app/facade/guide/guideDialogue.h"
#include "clientTest.h"

namespace {

class OpeningAnimationTest : public ClientTest {
 protected:
  std::string steps() {
    std::string told;
    for (const Table& message : sent("MESSAGE_SERVER_GUIDE_STEP_ON"))
      told += message["step"].text() + " ";
    return told;
  }
  int ends() { return int(sent("MESSAGE_SERVER_GUIDE_STEP_END").size()); }
};

TEST_F(OpeningAnimationTest, PlaysToItsEndByItself) {
  openPanel("OpeningAnimation");
  // The loop stops at the first end message, so 90 seconds are only the limit after which a stuck
  // animation fails the test.
  for (int second = 0; second < 90 && ends() == 0; ++second) step(1);
  EXPECT_EQ(steps(), "1002 1003 1004 1005 1006 ");
  EXPECT_EQ(ends(), 1);
  EXPECT_FALSE(isShown("Panel_main"));
}

TEST_F(OpeningAnimationTest, CanBeSkippedWhileSomebodySpeaks) {
  openPanel("OpeningAnimation");
  step(6);
  EXPECT_EQ(steps(), "1002 ");
  tap("Button_skip");
  // Had the skip left the animation running, later steps or a second end would show up within
  // these 20 seconds.
  step(20);
  EXPECT_EQ(steps(), "1002 ");
  EXPECT_EQ(ends(), 1);
  EXPECT_FALSE(isShown("Text_msg"));
}

TEST_F(OpeningAnimationTest, HowToGoOnStandsOnTheSpeakersPaper) {
  for (const char* language : {"ru", "ar"})
    for (bool isFromRight : {false, true}) {
      begin({.language = language});
      VornDCreateGuideView({.msgKey = "guide_sample", .alignR = isFromRight}, {});
      const Rect hint = node("Text_touch").worldBox(), paper = node("Image_box").worldBox();
      EXPECT_GT(hint.x, paper.x) << language << isFromRight;
      EXPECT_LT(hint.x + hint.width, paper.x + paper.width) << language << isFromRight;
    }
}

}  // namespace
