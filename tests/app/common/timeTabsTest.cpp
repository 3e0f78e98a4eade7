#include "app/common/gameDefines.h"
#include "app/common/gameFlow.h"
#include "app/common/panelFactory.h"
#include "app/common/serviceFunctions.h"
#include "app/common/timeTabs.h"
#include "app/common/timeText.h"
#include "clientTest.h"
#include "engine/text.h"

namespace {

class TimeTabs : public ClientTest {
 protected:
  // Runs the tab in a flow that notes its end.
  void run(const Tab& tab) {
    hasEnded_ = false;
    callTabOnStage({{"s1", [=](Context& c) { c.call(tab, "s2"); }},
                    {"s3", [this](Context&) { hasEnded_ = true; }}},
                   "timeTest");
  }
  double now() const { return serviceFunctions::systemTime(); }

  Ref<Text> label_ = make<Text>();
  bool hasEnded_ = false;
};

}  // namespace

TEST_F(TimeTabs, CountsDownToTheEndAndNotBeyond) {
  run(VornDTabCountDown(now() + 3, label_.get()));
  EXPECT_EQ(label_->text(), "00:00:03");
  step(2);
  EXPECT_EQ(label_->text(), "00:00:01");
  EXPECT_FALSE(hasEnded_);
  step(2.1);
  EXPECT_TRUE(hasEnded_);
  EXPECT_EQ(label_->text(), "00:00:00");

  label_->setText("as it was");
  run(VornDTabCountDown(now() - 1, label_.get()));
  EXPECT_TRUE(hasEnded_);
  EXPECT_EQ(label_->text(), "as it was");

  // Without its label it ends all the same.
  run(VornDTabCountDown(now() + 1, make<Text>().get()));
  step(0.5);
  EXPECT_FALSE(hasEnded_);
  step(1.6);
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabs, TellsAFunctionWhatIsLeft) {
  std::vector<double> told;
  auto note = [&](double left) { told.push_back(left); };
  run(VornDTabCountDown_NoLabel(now() + 1, note));
  step(3);
  EXPECT_TRUE(hasEnded_);
  EXPECT_EQ(std::count(told.begin(), told.end(), 0.0), 1);
  EXPECT_EQ(told.back(), 0);
  told.clear();
  run(VornDTabCountDown_NoLabel(now() - 5, note));
  EXPECT_EQ(told, std::vector<double>{0});
  EXPECT_TRUE(hasEnded_);
  run(VornDTabCountDown_NoLabel(now() + 5, {}));
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabs, CountsUp) {
  run(VornDTabAddUpTime(now() - 60, label_.get(), VornDConvertSecondToString));
  EXPECT_EQ(label_->text(), "00:01:00");
  step(5.1);
  EXPECT_EQ(label_->text(), "00:01:05");
  run(VornDTabAddUpTime(now() + 60, label_.get(), VornDConvertSecondToString));
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabs, MovesANumber) {
  run(VornDTabUpdateNumberLabel(label_.get(), 1000, 3000, 1));
  EXPECT_EQ(label_->text(), "1,000");
  step(0.5);
  const double half = std::stod("2" + label_->text().substr(2));
  EXPECT_NEAR(half, 2000, 60) << label_->text();
  step(0.6);
  EXPECT_EQ(label_->text(), "3,000");
  EXPECT_TRUE(hasEnded_);
  run(VornDTabUpdateNumberLabel(label_.get(), 1, 2, 0,
                                [](double n) { return numberText(n) + "!"; }));
  EXPECT_EQ(label_->text(), "2!");
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabs, WaitsUntilAPanelHasComeAndGone) {
  run(VornDTabWaitView("commonToolSource"));
  step(1);
  EXPECT_FALSE(hasEnded_);
  Handle<basePanel> panel = open("commonToolSource").as<basePanel>();
  step(1);
  EXPECT_FALSE(hasEnded_);
  panel->closePanel();
  step(0.2);
  EXPECT_TRUE(hasEnded_);
}

TEST_F(TimeTabs, TellsDurationsAndTheServersDay) {
  struct Case {
    double seconds;
    const char* text;
  } cases[] = {{0, "0 min"},  {59, "1 min"}, {61, "2 min"},
               {3600, "1 h"}, {7200, "2 h"}, {3660, "1 h 1 min"}};
  for (const Case& c : cases) EXPECT_EQ(gCalcTimeStr(c.seconds), c.text) << c.seconds;
  // Midnight in the zone of the first edition's server is 21:00 UTC.
  EXPECT_EQ(gTimeZoneTimeToDate(21 * 3600 - 1), "1970/01/01");
  EXPECT_EQ(gTimeZoneTimeToDate(21 * 3600), "1970/01/02");
  const double left = gNextDayRemainTime();
  EXPECT_NE(gTimeZoneTimeToDate(now() + left - 1), gTimeZoneTimeToDate(now() + left));
}
