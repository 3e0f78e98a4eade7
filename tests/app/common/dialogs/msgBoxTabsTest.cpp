/*
 * Runs the flows that show a message box inside a small calling flow, taps a button and checks
 * what the flow hands back. `ask` sets `outputs` to "waits", and the caller's last step overwrites
 * it, so a changed value proves that the flow has ended.
 */
#include "app/common/dialogs/msgBoxTabs.h"
#include "app/common/services/gameFlow.h"
#include "clientTest.h"

class MsgBoxTabsTest : public ClientTest {
 protected:
  // Runs a flow; `outputs` holds its outputs once it has ended.
  void ask(const Tab& flow) {
    // The box flow is called under the name "s2", for which the caller has no step of its own;
    // "s3" runs once it has ended. Both "no" and "close" make `a` false, so `c` is needed to tell
    // them apart.
    outputs = "waits";
    callTabOnStage({{"s1",
                     [flow](Context& c) {
                       c.call(flow, "s2", {"a", "b", "c"});
                     }},
                    {"s3",
                     [this](Context& c) {
                       outputs = std::string(c.v["a"].isTrue() ? "yes " : "no ") + c.v["c"].text();
                     }}},
                   "asked");
    step(0.5);
  }
  std::string outputs;
};

TEST_F(MsgBoxTabsTest, EveryWayOutOfABoxEndsItsFlow) {
  for (auto [button, answer] :
       {std::pair{"Button_yes", "yes 1"}, {"Button_no", "no 2"}, {"Button_close", "no 3"}}) {
    ask(tabMsgBox("Really?", "Yes", "No"));
    EXPECT_EQ(outputs, "waits");
    tap(button);
    step(0.5);
    EXPECT_EQ(outputs, answer) << button;
  }
}

TEST_F(MsgBoxTabsTest, AFailureMayLeadToFeedback) {
  std::string source;
  auto before = sdkHooks().openFeedback;
  // The hook is shared and this one refers to a local variable, so the old hook must be put back
  // before the test ends. `source` is not cleared between the cases, which is why the button that
  // fills it comes last.
  sdkHooks().openFeedback = [&](std::string_view from) { source = from; };
  for (auto [button, page] :
       {std::pair{"Button_yes", ""}, {"Button_close", ""}, {"Button_no", "battle"}}) {
    ask(tabMsgBoxFailWithFeedback("It failed.", "OK", "battle"));
    tap(button);
    step(0.5);
    EXPECT_NE(outputs, "waits") << button;
    EXPECT_EQ(source, page) << button;
  }
  sdkHooks().openFeedback = before;
}
