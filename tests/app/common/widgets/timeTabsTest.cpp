/*
 * Runs tabs that count down, count up to a number or wait for a panel, and checks the texts for
 * durations. The fixture puts each tab into a small flow whose next step sets a flag, so a test
 * can see whether the tab is over. Ends of countdowns are points in server time, built from the
 * time read in `SetUp`.
 */
#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/context.h"
#include "app/common/widgets/timeTabs.h"
#include "clientTest.h"

namespace {

class TimeTabsTest : public ClientTest {
 protected:
  void SetUp() override {
    ClientTest::SetUp();
    now_ = serviceFunctions::systemTime();
  }
  // Runs the tab; `hasEnded_` becomes true when the step after it starts.
  void run(const Tab& tab) {
    // The flag must be cleared before the flow starts: a tab with nothing to wait for ends inside
    // `callTabOnStage`, and clearing it later would lose that.
    hasEnded_ = false;
    callTabOnStage({{"s1", [tab](Context& c) { c.call(tab, "s2"); }},
                    {"s3", [this](Context&) { hasEnded_ = true; }}},
                   "test");
  }

  Ref<Text> label_ = make<Text>();
  double now_ = 0;
  bool hasEnded_ = false;
};

TEST_F(TimeTabsTest, CountsDownToZeroAndEnds) {
  run(VornDTabCountDown(now_ + 3661, *label_));
  EXPECT_EQ(label_->text(), "01:01:01");
  // 3599.5 s are left, and the label rounds them up to a full hour.
  step(61.5);
  EXPECT_EQ(label_->text(), "01:00:00");
  // Puts the clock 0.5 s past the end in one leap; the label must then show zero and no negative
  // time.
  clock_.step(3600);
  step(0.6);
  EXPECT_EQ(label_->text(), "00:00:00");
  step(1);
  EXPECT_TRUE(hasEnded_);

  label_->setText("before");
  // An end in the past finishes the tab at once and leaves the label's text alone.
  run(VornDTabCountDown(now_ - 1, *label_));
  EXPECT_TRUE(hasEnded_);
  EXPECT_EQ(label_->text(), "before");
}

TEST_F(TimeTabsTest, RunsOnWithoutItsLabel) {
  run(VornDTabCountDown(now_ + 2, *label_));
  // Gives up the test's reference in the middle of the count; the tab still has to reach its end.
  label_ = nullptr;
  step(4);
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabsTest, TellsTheTimeLeftAndLastZero) {
  std::vector<double> heard;
  run(VornDTabCountDown_NoLabel(
      now_ + 2, [&](double left) { heard.push_back(left); }, 1));
  step(4);
  ASSERT_GE(heard.size(), 3u);
  EXPECT_EQ(heard.front(), 2);
  EXPECT_EQ(std::count(heard.begin(), heard.end(), 0.0), 1);
  EXPECT_EQ(heard.back(), 0);
  EXPECT_TRUE(hasEnded_);
  // Without a listener the tab ends at once, although 100 s are left.
  run(VornDTabCountDown_NoLabel(now_ + 100, {}));
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabsTest, CountsToANumber) {
  run(VornDTabUpdateNumberLabel(*label_, 0, 1000, 1));
  EXPECT_EQ(label_->text(), "0");
  step(0.5);
  double half = parseNumber(label_->text()).value_or(0);
  // The tolerance of 40 equals 0.04 s of this count.
  EXPECT_NEAR(half, 500, 40);
  step(1);
  EXPECT_EQ(label_->text(), "1,000");
  EXPECT_TRUE(hasEnded_);
  run(VornDTabUpdateNumberLabel(*label_, 5, 7, 0));
  EXPECT_EQ(label_->text(), "7");
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabsTest, WaitsUntilAPanelHasGone) {
  run(VornDTabWaitView("commonPromptBox"));
  // The panel isn't open yet. The tab must wait for it to come and then to go, or the flag would
  // already be set at the first check.
  step(1);
  Handle<View> box = open("commonPromptBox");
  step(1);
  EXPECT_FALSE(hasEnded_);
  tap("Button_close");
  step(0.5);
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabsTest, WritesDurations) {
  EXPECT_EQ(gCalcTimeStr(0), "0 min");
  // Minutes are rounded up, so 61 s make 2 min, also after a full hour as in 3661.
  EXPECT_EQ(gCalcTimeStr(61), "2 min");
  EXPECT_EQ(gCalcTimeStr(7200), "2 h");
  EXPECT_EQ(gCalcTimeStr(3661), "1 h 2 min");
  EXPECT_LE(gNextDayRemainTime(), 86400);
  // This is 10:28:43 UTC, so zones from -10 to +13 hours give the same date.
  EXPECT_EQ(gTimeZoneTimeToDate(1714559323), "2024/05/01");
}

}  // namespace
