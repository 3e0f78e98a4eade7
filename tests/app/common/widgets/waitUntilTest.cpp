/*
 * Checks that a flow waits for a server time and that the global mask keeps touches from the
 * screen below.
 */
#include "app/common/panels/globalMask.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/gameFlow.h"
#include "app/common/widgets/timeTabs.h"
#include "clientTest.h"

using WaitUntilTest = ClientTest;

TEST_F(WaitUntilTest, AFlowWaitsForATimeOfTheServer) {
  bool isOver = false;
  double end = serviceFunctions::systemTime() + 5;
  callTabOnStage({{"s1", [end](Context& c) { c.call(tabWaitUntil(end), "s2"); }},
                  {"s3", [&](Context&) { isOver = true; }}},
                 "waits");
  step(2);
  VornDSendMessage("MESSAGE_TAB_TIME_REFRESH");
  // 4.5 of the 5 seconds are over; the refresh message must not have ended the wait early.
  step(2.5);
  EXPECT_FALSE(isOver);
  step(2);
  EXPECT_TRUE(isOver);
}

TEST_F(WaitUntilTest, TheGlobalMaskKeepsTouchesAway) {
  open("eventUIShowView");
  gHideGlobalMask();
  gShowGlobalMask();
  gShowGlobalMask();
  tapAt({320, 1040});
  step(0.2);
  tapAt({320, 900});
  EXPECT_EQ(opened(), "");
  // Shows aren't counted: one hide ends both.
  gHideGlobalMask();
  tapAt({320, 900});
  EXPECT_NE(opened(), "");
}
