#include <algorithm>

#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/realm/realmTest.h"
#include "app/state/realm/realmWorld.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/treasureMapCtrl.h"

using namespace gMapMoveLineServerType;

namespace {

class MarchBattles : public RealmTest {
 protected:
  // An army of 1500 on its way there.
  MarchQueue send(int queueType, CityTile to) {
    const Table army = Table::list({Table{{"id", 404}, {"num", 1500}}});
    EXPECT_EQ(map().dispatch({.queueType = queueType, .toPoint = to, .army = army}),
              gErrDef::Err_None);
    return map().getMapEventList()[map().getDispatchQueueCount()];
  }
  // Until what it does now is over.
  void pass(const MarchQueue& march) { tick(march.getStatusRemainTime() + 1); }

  static kingdomMapCtrl& map() { return module<kingdomMapCtrl>(); }
  static double healthy() { return module<armyCtrl>().getArmyCount(404, gArmyOpType::normal); }
  static double wounded() { return module<armyCtrl>().getArmyCount(404, gArmyOpType::wounded); }
  static MapObject monster(int level) {
    for (const MapObject& object : module<realmMap>().objects())
      if (object.objType() == gMapObjTypeDef::mapObjTypeNpc && object.lv() == level) return object;
    return {};
  }
};

TEST_F(MarchBattles, ABeatenMonsterIsGoneAndItsSpoilsComeHome) {
  const MapObject prey = monster(5);
  const double soldiers = healthy() + wounded(), food = playerGoods::count(gIDDef::FOOD);
  const int mails = module<mailMgr>().getMails().size();
  const MarchQueue march = send(moveLineTypeKillNpc, {prey.x(), prey.y()});
  pass(march);
  EXPECT_TRUE(march.isReturning());
  EXPECT_FALSE(module<realmMap>().object(prey.id()));
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);
  pass(march);
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), food + 5000);
  EXPECT_LT(healthy() + wounded(), soldiers) << "some have fallen";
  EXPECT_GT(wounded(), 160) << "and some are healed";
}

TEST_F(MarchBattles, WhoeverAttacksTooStrongAMonsterComesHomeWithNothing) {
  const MapObject prey = monster(28);
  const double wood = playerGoods::count(gIDDef::WOOD);
  const MarchQueue march = send(moveLineTypeKillNpc, {prey.x(), prey.y()});
  pass(march);
  EXPECT_TRUE(module<realmMap>().object(prey.id()));
  EXPECT_EQ(march.totalNum(), 0);
  pass(march);
  EXPECT_LT(playerGoods::count(gIDDef::WOOD), wood + 28000);
}

TEST_F(MarchBattles, AWeakCityIsScoutedAndRaided) {
  const std::vector<Member> lords = module<realmWorld>().lords();
  const Member weak = *std::ranges::min_element(
      lords, {}, [](const Member& lord) { return double(lord.uinfo().totalFc()); });
  const CityTile city{weak.uinfo().table["x"].integer(), weak.uinfo().table["y"].integer()};
  const MarchQueue scouts = send(moveLineTypeScout, city);
  pass(scouts);
  const Mail::Property report =
      module<mailMgr>().getMails()[module<mailMgr>().getMails().size()].property();
  EXPECT_EQ(report.mailType(), gMailType::SCOUT_REPORT);
  EXPECT_EQ(report.data()["name"], weak.uinfo().nickName());

  pass(scouts);

  const double food = playerGoods::count(gIDDef::FOOD);
  const MarchQueue march = send(moveLineTypeAttackLord, city);
  pass(march);
  EXPECT_GT(march.data()["gathered"][1]["num"].num(), 1000);
  pass(march);
  EXPECT_GT(playerGoods::count(gIDDef::FOOD), food + 1000);
}

TEST_F(MarchBattles, ATreasureIsDugOutOnce) {
  auto& maps = module<treasureMapCtrl>();
  const double held = module<backpackCtrl>().getItemCount(802611);
  ASSERT_GE(held, 3);
  maps.sendTreasureMapByRange(1, 3);
  const TreasureMap first = *maps.getTreasureMapDataByIndex(1);
  const CityTile place{first.x(), first.y()};
  ASSERT_TRUE(module<realmMap>().at(place.x, place.y)) << "it can be seen on the map";
  const double gold = playerGoods::count(gIDDef::GOLD);

  // Called back before the chest is out.
  MarchQueue march = send(moveLineTypeDigTreasure, place);
  EXPECT_TRUE(maps.getTreasureMapDataByIndex(1)->isMarch());
  pass(march);
  ASSERT_TRUE(march.isWorking());
  map().reqBackQueueById(march.id());
  pass(march);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(802611), held);

  march = send(moveLineTypeDigTreasure, place);
  for (int i = 0; i < 3; ++i) pass(march);  // there, digging, home
  EXPECT_GT(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(802611), held - 1);
  EXPECT_FALSE(module<realmMap>().at(place.x, place.y));
}

}  // namespace
