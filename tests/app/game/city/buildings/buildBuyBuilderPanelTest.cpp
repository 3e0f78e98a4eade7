#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "gameTest.h"

class BuildBuyBuilderPanelTest : public GameTest {};

TEST_F(BuildBuyBuilderPanelTest, ABuilderWhoWasHiredWithoutAnAnswerIsNotOfferedAgain) {
  for (const bool hasCome : {false, true}) {
    play();
    queues::shorten(gQueueTypeDef::zym_build_tracker_time, 1e9);
    openPanel("buildBuyBuilderPanel", {1});
    step(1);
    replies({.isLost = !hasCome, .isAnswerLost = hasCome});
    tap("CCS_commonItemUse_buy");
    step(31);
    EXPECT_EQ(isShown("CCS_commonItemUse_buy"), !hasCome);
    EXPECT_EQ(reads("No answer came."), !hasCome);
    replies({});
  }
}

// Each contract hires a builder for eight hours.
TEST_F(BuildBuyBuilderPanelTest, AsManyContractsAreProposedAsTheWorkTakes) {
  constexpr int kContract = 500501;
  constexpr double kHour = 3600;
  playerGoods::gain(kContract, 12 - playerGoods::count(kContract));
  for (const auto& [hired, work, proposed] :
       {std::array{0.0, 20.0, 3.0}, {40.0, 41.0, 6.0}, {0.0, 200.0, 12.0}}) {
    queues::shorten(gQueueTypeDef::zym_build_tracker_time, 1e9);
    if (hired > 0) queues::start(gQueueTypeDef::zym_build_tracker_time, hired * kHour);
    openPanel("buildBuyBuilderPanel", {work * kHour});
    step(0.5);
    forget();
    tap("Button_useTool");
    step(0.5);
    EXPECT_EQ(opened("itemSingleUse")[0][0]["bestNum"], proposed) << hired << " " << work;
    tap("Button_close");
    step(0.5);
  }
}
