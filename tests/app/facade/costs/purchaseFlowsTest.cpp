/*
 * Runs purchase flows to their end and checks the outputs they hand to their caller, both when the
 * player has enough and when something is missing.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/facade/costs/purchaseFlows.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

class PurchaseFlowsTest : public ClientTest {
 protected:
  // Runs a flow and returns its outputs, or "waits" if it hasn't ended.
  std::string ask(const Tab& flow) {
    // Stays if the flow doesn't reach "s3" within the half second. As a member it can still be
    // written later, which the stamina test relies on after it has removed the panels.
    outputs = "waits";
    callTabOnStage(
        {{"s1",
          [flow](Context& c) {
            c.call(flow, "s2", {"a", "b"});
          }},
         {"s3",
          [this](Context& c) {
            const Value a = c.v["a"];
            // The first output becomes a word and the second is added as text, so "yes0" stands
            // for true and 0.
            outputs = (a.isNothing() ? "nothing" : a.isTrue() ? "yes" : "no") + c.v["b"].text();
          }}},
        "asked");
    step(0.5);
    return outputs;
  }
  std::string outputs;
};

TEST_F(PurchaseFlowsTest, OnlyMissingGoldIsOfferedForMoney) {
  double gold = module<lordInfoCtrl>().getBaseInfo().gold();
  EXPECT_EQ(ask(tabBuyGoldIfNotEnough(gold)), "yes0");
  EXPECT_FALSE(reads("Get More"));
  EXPECT_EQ(ask(tabBuyGoldIfNotEnough(gold + 1)), "nothing");
  EXPECT_TRUE(reads("Get More"));
}

TEST_F(PurchaseFlowsTest, StaminaCountsWhenItsScreenHasClosed) {
  double stamina = module<lordInfoCtrl>().getBaseInfo().physical();
  for (auto [need, answer] : {std::pair{stamina, "yes"}, {stamina + 1, "no"}}) {
    ask(tabBuyPhysicalIfNotEnough(need));
    VornDRemoveAllPanelFromManager();
    step(0.5);
    EXPECT_EQ(outputs, answer);
  }
}

TEST_F(PurchaseFlowsTest, AScreenThatIsMissingHoldsNobodyUp) {
  EXPECT_EQ(ask(tabExchangeStone(1)), "no");
}
