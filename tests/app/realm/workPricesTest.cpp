#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"
#include "clientTest.h"

using WorkPricesTest = ClientTest;

// On a slow network an earlier work takes what was there when he read the price of this one.
TEST_F(WorkPricesTest, GoldOnlyReplacesWhatWasMissingWhenItWasOffered) {
  constexpr int kAtOnce = OPERATE_MODE::IMMEDIATELY;
  const std::pair<const char*, void (*)()> works[] = {
      {"build", [] { playerCity().addBuildReq(1118, kAtOnce, BUILDID::HOSTPITAL); }},
      {"upgrade",
       [] {
         const int slot = playerCity().find(BUILDID::WATCH_TOWER, 0)->index();
         playerCity().upgradeBuildReq(slot, kAtOnce, BUILDID::WATCH_TOWER);
       }},
      {"research", [] { module<technologyCtrl>().instantResearch(22001, {}); }},
      {"train", [] { module<armyCtrl>().trainArmyReq(BUILDID::BARRACKS, 405, 10, kAtOnce); }},
      {"promote",
       [] { module<armyCtrl>().promotionArmyReq(BUILDID::DRILL_GROUDS, 406, 100, kAtOnce, 404); }},
      {"heal", [] {
         module<armyCtrl>().cureWoundedArmyReq({{"404", 100}}, kAtOnce);
       }}};
  for (const auto& [name, order] : works) {
    SCOPED_TRACE(name);
    begin({.edition = "kest"});
    const InGame game(*this);
    const double gold = playerGoods::count(gIDDef::GOLD);
    replies({.seconds = 2});
    order();
    step(1);
    {
      const ActsAtOnce another;
      for (int id : {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
        playerGoods::pay(id, playerGoods::count(id));
    }
    step(1.5);
    EXPECT_TRUE(reads("wait a moment"));
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  }
}
