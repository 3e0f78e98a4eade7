#include "clientTest.h"

namespace {

// Cards that slide in from the edge of the screen, on a side that depends on the language.
class AllianceRecommendTest : public ClientTest, public testing::WithParamInterface<const char*> {
 protected:
  void SetUp() override { begin({.language = GetParam()}); }
};
INSTANTIATE_TEST_SUITE_P(, AllianceRecommendTest, testing::Values("en", "ar"));

TEST_P(AllianceRecommendTest, MailIsTappedWhileItStays) {
  open("allianceRecommendMailView");
  step(1);
  tap("Panel_touch");
  EXPECT_FALSE(isShown("Text_summary"));

  open("allianceRecommendMailView");
  step(3.5);
  EXPECT_TRUE(isShown("Text_summary"));
  step(1);
  EXPECT_FALSE(isShown("Text_summary"));
}

TEST_P(AllianceRecommendTest, CardLeadsToTheProfile) {
  open("allianceRecommendView");
  step(1);
  tap("Button_open_info");
  EXPECT_FALSE(isShown("Button_open_info"));
  EXPECT_TRUE(isShown("Button_leader"));
}

}  // namespace
