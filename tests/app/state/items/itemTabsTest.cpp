#include "app/common/services/gameFlow.h"
#include "app/realm/shared/goods.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemTabs.h"
#include "clientTest.h"

using ItemTabsTest = ClientTest;

TEST_F(ItemTabsTest, ItemsAreWatchedUntilTheFlowEnds) {
  int heard = 0;
  auto gain = [](int item) {
    playerGoods::gain(item, 1);
    Scheduler::main().step(0.1);
  };
  callTabOnStage(gTabItemAdded(Table::list({200102, 200101}), "bag", [&] { ++heard; }), "watch");
  callTabOnStage(gTabItemAdded("200102", "text", [&] { heard += 100; }), "refused");
  EXPECT_FALSE(g_gameFlow::getObject("stage.refused"));
  gain(200102);
  gain(200101);
  gain(300401);
  EXPECT_EQ(heard, 2);
  g_gameFlow::getObject("stage.watch")->stop();
  gain(200102);
  EXPECT_EQ(heard, 2);
}
