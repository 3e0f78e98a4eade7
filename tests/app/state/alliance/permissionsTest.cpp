#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/items/playerGoods.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"

namespace {

class PermissionsTest : public ClientTest {
 protected:
  void withdraw(int permission) {
    Table ranks, rights;
    for (const Table::Entry& rank : module<permissionCtrl>().getPermissionCfg(permission).data())
      ranks.set(rank.key, false);
    rights.setById(permission, ranks);
    module<allianceMgr>().getAlliance()->table.set("rights", rights);
  }
};

TEST_F(PermissionsTest, WhatTheLeaderWithdrewIsRefused) {
  auto marchesAfterRally = [] {
    module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMass,
                                       .toPoint = {100, 100},
                                       .rallyTime = 300});
    return module<kingdomMapCtrl>().getDispatchQueueCount();
  };
  const int marches = marchesAfterRally();
  EXPECT_GT(marches, 0);
  withdraw(gAPermission::LAUNCH_WAR);
  EXPECT_EQ(marchesAfterRally(), marches);

  withdraw(gAPermission::MESSAGE_SHIELD);
  module<allianceMsg>().reqOperateShieldList(gAShieldListOperate::add, {{"uid", 1200142}});
  EXPECT_FALSE(module<allianceMsg>().isLordInShieldList(1200142));

  withdraw(gAPermission::INPUT_ITEMS);
  const double points = playerGoods::count(gIDDef::ALLIANCE_SCORE);
  module<allianceStore>().reqAllianceItemShopBuy(200105, 1);
  EXPECT_EQ(playerGoods::count(gIDDef::ALLIANCE_SCORE), points);
}

}  // namespace
