// What becomes of the red packets that the player gives.
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/items/backpackCtrl.h"
#include "clientTest.h"

class RedPackets : public ClientTest {
 protected:
  void pass(double seconds) {
    clock_.step(seconds);
    step(1.1);
  }
};

TEST_F(RedPackets, OthersTakeTheirSharesAndTheRestComesBack) {
  constexpr int kPacket = 800501;
  pass(0);
  playerGoods::gain(gIDDef::GOLD, 1000);
  const double gold = playerGoods::count(gIDDef::GOLD);
  module<backpackCtrl>().reqUseItem(
      kPacket, 1, Table{{"gold", 300}, {"num", 50}, {"text", "For you"}, {"type", 1}});
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 300);
  const RedPacketInfo packet =
      module<chatDataModuleAPI>().findRedPacket("own_1").content()["redPacketInfo"];
  pass(3600);
  EXPECT_LT(packet.left().num(), 50);
  pass(86400);
  double taken = 0;
  for (const Value& share : packet.log().values()) taken += share["gold"].num();
  EXPECT_LT(taken, 300) << "the alliance has fewer members than the packet has shares";
  // Other things bring gold meanwhile, so a mail must tell of it, once.
  EXPECT_GE(playerGoods::count(gIDDef::GOLD), gold - taken);
  pass(86400);
  int told = 0;
  for (const Mail& mail : module<mailMgr>().getMails()) {
    const Table data = mail.property().data();
    told += mailFunctions::getTold(data["content"]) == "What nobody takes comes back to you." &&
            data["goods"][1]["num"] == 300 - taken;
  }
  EXPECT_EQ(told, 1);
}
