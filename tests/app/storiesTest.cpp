// What players do across several features, in both editions.
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/game/buildings/buildTipPanel.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/overall/gametop.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/textField.h"
#include "gameTest.h"

class StoriesTest : public GameTest, public testing::WithParamInterface<ClientRun> {
 protected:
  void SetUp() override { play(GetParam()); }

  std::string top() {
    basePanel* panel = VornDCurrentTopPanelFromManager();
    return panel ? std::string(panel->className()) : "";
  }
  void press(std::string_view button) {
    tap(button);
    step(1);
  }
  void write(std::string_view field, const std::string& words) {
    TextField& input = static_cast<TextField&>(node(field));
    input.openKeyboard();
    input.setText("");
    input.insert(words);
    input.closeKeyboard();
  }
  cityBuilding& farm() {
    cityBuilding* farm = city().getBuildingByBuildId(BUILDID::FARM, 0);
    if (!farm) throw std::runtime_error("there is no farm");
    return *farm;
  }
};

TEST_P(StoriesTest, AlliesHurryABuildingOfBoughtWood) {
  for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue,
                    gQueueTypeDef::zym_free_build_queue, gQueueTypeDef::zym_charge_build_queue})
    module<queueCtrl>().shorten(qtype, 1e9);
  step(2);
  playerCity().addRes(gIDDef::WOOD, 10000 - playerGoods::count(gIDDef::WOOD));
  city().lookAt(farm(), {.seconds = 0});
  tap(farm());
  step(1);
  Node* ring = &node("BuildingNameFrame");
  while (!ring->view<buildTipPanel>()) ring = ring->parent();
  tap(ring->view<buildTipPanel>()->getBtnByOpName("OpUpgrade")->button());
  step(1);
  press("Button_up");
  press("Button_now");
  EXPECT_EQ(farm().building().state(), BUILD_STATE::UPGRADEING);

  VornDRemoveAllPanelFromManager();
  step(1);
  const auto queue = playerCity().buildQueueOn(farm().building());
  ASSERT_TRUE(queue);
  const double left = queue->getRemainTime();
  tap(farm().slot(cityBuilding::Slot::Bubble).children().front()->at("btn"));
  step(1);
  EXPECT_TRUE(queue->isHelpAsked());
  step(60);
  EXPECT_LT(queue->getRemainTime(), left - 60 - 3 * 60);
}

TEST_P(StoriesTest, AGivenRedPacketIsOpenedInTheChat) {
  playerGoods::gain(gIDDef::GOLD, 1000);
  openPanel("sendRedPacketNewView", {800501});
  step(1);
  write("editbox_num", "10");
  write("editbox_gold", "300");
  press("Button_send");
  press("Confirm");
  step(2);
  EXPECT_EQ(top(), "chatView");
  const double gold = playerGoods::count(gIDDef::GOLD);
  press("Tap to open");
  press("Button_open");
  EXPECT_GT(playerGoods::count(gIDDef::GOLD), gold);
}

// Only the day's reward, which waitForGame closes.
TEST_P(StoriesTest, TheLoginLeavesThePlayerInPeace) {
  ClientRun run = GetParam();
  run.isPlayed = true;
  begin(run);
  gametop::EnterGame();
  waitForGame();
  for (int i = 0; i < 60; ++i) {
    step(0.5);
    EXPECT_EQ(top(), "");
  }
}

TEST_P(StoriesTest, ADaysWorkFillsAChest) {
  newDailyQuestCtrl& day = module<newDailyQuestCtrl>();
  const double before = day.getDailyPoint();
  press("allianceHelp");
  press("Button_helpAll");
  VornDRemoveAllPanelFromManager();
  step(1);
  EXPECT_GT(day.getDailyPoint(), before);
  press("quest");
  Node& chest = *node("Top_Node_boxes").children()[1];
  tap(chest.at("btn_box"));
  step(1);
  // The first edition shows what is inside.
  if (isShown("btn_ok")) press("btn_ok");
  EXPECT_TRUE(day.isDaiylChestClaimed(2));
}

TEST_P(StoriesTest, ADressIsSeenInTheCity) {
  cityBuilding* castle = city().getBuildingByBuildId(BUILDID::CASTLE);
  ASSERT_TRUE(castle);
  auto look = [&] { return dynamic_cast<Sprite&>(*castle->children().front()).frameName(); };
  EXPECT_EQ(look(), "city_castle_2.png");
  module<dressCtrl>().gain(80510200, 1, true);
  step(1);
  EXPECT_EQ(look(), "city_castle_6.png");
}

INSTANTIATE_TEST_SUITE_P(BothEditions, StoriesTest,
                         testing::Values(ClientRun{.edition = "kest"}, ClientRun{.edition = "zym"}),
                         [](const auto& run) { return std::string(run.param.edition); });
