#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/realm/shared/queues.h"
#include "gameTest.h"

class BuildBuyBuilderPanelTest : public GameTest {};

TEST_F(BuildBuyBuilderPanelTest, WhoHasComeUnheardIsNotOfferedAgain) {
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
