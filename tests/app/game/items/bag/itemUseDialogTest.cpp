#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/context.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "clientTest.h"

namespace {

bool isNextLadderOpen = false;
const ModuleOperation nextLadder("kingdomLevelDataModuleAPI", "isOpen",
                                 [](const Args&) { return Value(isNextLadderOpen); });

}  // namespace

class ItemUseDialogTest : public ClientTest {
 protected:
  static constexpr int kFood = 100001;  // 1,000 food each
  Handle<basePanel> ask(const Table& item) {
    Handle<basePanel> view = VornDCreatePanel("itemSingleUse");
    view->initData({item});
    return view;
  }
};

TEST_F(ItemUseDialogTest, BeginsWithTheCountThatSuits) {
  struct Case {
    int id;
    Value best;
    const char* count;
  };
  for (const Case& c :
       {Case{kFood, {}, "12"}, {kFood, 5, "5"}, {kFood, 50, "12"}, {200101, {}, "1"}}) {
    ask({{"id", c.id}, {"count", 12}, {"bestNum", c.best}})->show();
    EXPECT_EQ(text("TextField_count"), c.count) << c.id;
    EXPECT_EQ(text("Text_denominator"), "/12");
  }
}

TEST_F(ItemUseDialogTest, CoversWhatIsShort) {
  double food = module<cityCtrl>().getResCount(gIDDef::FOOD);
  Handle<basePanel> view = ask({{"id", kFood}, {"count", 12}});
  view->call("setNeedResCount",
             {Table{{gIDDef::FOOD, Table{{"rescount", food + 2500}, {"curcount", 0}}}}});
  view->show();
  EXPECT_EQ(text("TextField_count"), "3");
  EXPECT_EQ(text("Text_resNeed"), "Food:3,000/2,500");
  tap("Button_sub");
  EXPECT_EQ(text("Text_resNeed"), "Food:2,000/2,500");
  tap("Button_use");
  step(0.1);
  EXPECT_EQ(module<cityCtrl>().getResCount(gIDDef::FOOD), food + 2000);
  EXPECT_FALSE(view->isOnStage());
}

TEST_F(ItemUseDialogTest, TheCallerMayTakeOver) {
  double owned = module<backpackCtrl>().getItemCount(kFood), got = 0;
  Handle<basePanel> view = ask({{"id", kFood}, {"count", 12}, {"bestNum", 4}});
  view->call("setHandle", {Function([&](const Args& args) {
               got = args[1]["num"].num();
               return Value();
             })});
  view->show();
  tap("Button_use");
  step(0.1);
  EXPECT_EQ(got, 4);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kFood), owned);
}

TEST_F(ItemUseDialogTest, AFlowMayWaitForTheCount) {
  Handle<basePanel> view = ask({{"id", kFood}, {"count", 12}, {"bestNum", 4}});
  view->show();
  Value got;
  callTabOnStage({{"s1", [&](Context& c) { c.call(view->c()->tabProxy(), "s2", {"count"}); }},
                  {"s3", [&](Context& c) { got = c.v["count"]; }}},
                 "asker");
  tap("Button_use");
  EXPECT_EQ(got, 4);
}

TEST_F(ItemUseDialogTest, APlayerWhoHoardsFoodInALowCastleIsWarned) {
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::CASTLE) building.lv(9);
  const double food = playerCity().getResCount(gIDDef::FOOD);
  for (auto [answer, used] : {std::pair{"Button_no", 0}, {"Button_yes", 1000}}) {
    ask({{"id", kFood}, {"count", 1}})->show();
    tap("Button_use");
    EXPECT_TRUE(reads("more than 500K food"));
    tap(answer);
    step(0.5);
    EXPECT_EQ(playerCity().getResCount(gIDDef::FOOD), food + used);
  }
}

TEST_F(ItemUseDialogTest, AnOrderWaitsUntilThereIsAMobilization) {
  constexpr int kOrder = 811037;
  module<playerMobilizationCtrl>().setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  playerGoods::gain(kOrder, 3);
  ask({{"id", kOrder}, {"count", 3}})->show();
  tap("Button_use");
  EXPECT_TRUE(reads("The mobilization isn't running."));
  EXPECT_FALSE(reads("Use the order")) << "what can't be isn't offered";
  tap("Button_yes");
  step(0.5);
  EXPECT_TRUE(reads("The mobilization isn't running.")) << "that is why";
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kOrder), 3);
}

TEST_F(ItemUseDialogTest, VipPointsBearOneNameAtEveryLevel) {
  for (auto [level, isNextOpen] : {std::pair{14, true}, {15, true}, {16, false}}) {
    begin();
    isNextLadderOpen = isNextOpen;
    auto& vip = module<vipCtrl>();
    playerGoods::gain(gIDDef::VIP_POINT,
                      vipLocalData::pointsOfLevel(level) - vip.getCurrentVipPoint());
    ask({{"id", 502101}, {"count", 6}})->show();
    EXPECT_TRUE(reads("gives 60 VIP Points")) << level;
  }
}
