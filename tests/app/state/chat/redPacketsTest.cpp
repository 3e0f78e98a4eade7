// What becomes of the red packets that the player gives.
#include "app/constdef/gameIDDef.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "realmTest.h"

using RedPackets = RealmTest;

TEST_F(RedPackets, OthersTakeTheirSharesAndTheRestComesBack) {
  constexpr int kPacket = 800501;
  playerGoods::gain(gIDDef::GOLD, 1000);
  const double gold = playerGoods::count(gIDDef::GOLD);
  module<backpackCtrl>().reqUseItem(
      kPacket, 1, Table{{"gold", 300}, {"num", 50}, {"text", "For you"}, {"type", 1}});
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 300);
  const RedPacketInfo packet =
      module<chatDataModuleAPI>().findRedPacket("own_1").content()["redPacketInfo"];
  tick(3600);
  EXPECT_LT(packet.left().num(), 50);
  tick(86400);
  double taken = 0;
  for (const Value& share : packet.log().values()) taken += share["gold"].num();
  EXPECT_LT(taken, 300) << "the alliance has fewer members than the packet has shares";
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - taken);
  tick(86400);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - taken);
}
