/*
 * Checks that an alliance right which the leader has withdrawn stops the matching request. The
 * fixture rewrites the rights in the alliance's own table, and the tests then call the controllers
 * as a player's screen would. The first test compares state before and after a request that must
 * do nothing; the second looks for the notice which tells the player why.
 */
#include <functional>
#include <tuple>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"

namespace {

class PermissionsTest : public ClientTest {
 protected:
  // Sets the right to false for each rank that the configuration lists. The "rights" table is
  // replaced as a whole, so a second call also drops what the first one withdrew.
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
  // The rally is sent once with the right in place, to prove that the same request adds a march
  // when it is allowed.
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

// The screens offer these to all officers.
TEST_F(PermissionsTest, AnOfficerIsToldThatTheRankIsTheReason) {
  // PYRAMID_WAR_APPLY stands here twice, because the regular season and the post-season are
  // applied for by separate requests.
  const std::tuple<int, std::function<void()>> deeds[] = {
      {gAPermission::EDIT_NOTICE, [] { module<allianceSetting>().reqModifyNotice("Hello"); }},
      {gAPermission::BWLIST,
       [] { module<allianceBWList>().addAllianceBWList(3378, gAllianceBWListType::WHITE); }},
      {gAPermission::RESEARCH_TECH, [] { module<allianceScience>().reqResearchSci(31001); }},
      {gAPermission::INPUT_ITEMS,
       [] { module<allianceStore>().reqAllianceItemShopBuy(200105, 1); }},
      {gAPermission::PYRAMID_WAR_APPLY,
       [] { module<pyramidWarCtrl>().regularSeasonApplyReq(Table::list({7})); }},
      {gAPermission::PYRAMID_WAR_APPLY, [] {
         module<pyramidWarCtrl>().postSeasonApplyReq(Table::list({8, 7, 6}));
       }}};
  for (const auto& [permission, deed] : deeds) {
    withdraw(permission);
    deed();
    // The notice must show after 0.2 and be gone after 10 more; otherwise the next deed could pass
    // on the notice of the last one.
    step(0.2);
    EXPECT_TRUE(reads("Your rank doesn't allow this.")) << permission;
    step(10);
    EXPECT_FALSE(reads("Your rank doesn't allow this."));
  }
  // One failure message for each of the two applications.
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL").size(), 2u);
}

}  // namespace
