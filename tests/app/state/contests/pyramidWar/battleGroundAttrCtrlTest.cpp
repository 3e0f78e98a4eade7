#include "app/constdef/world/kingdomDef.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

class BattleGroundAttrCtrlTest : public ClientTest {
 protected:
  battleGroundAttrCtrl& talents() { return module<battleGroundAttrCtrl>(); }
  int activeAfter(int place) {
    talents().reqSetBattleGroundAttribute(place);
    step(0.1);
    return talents().getPyramidBattleAttr().size();
  }
};

TEST_F(BattleGroundAttrCtrlTest, TwoTalentsForEachBattle) {
  EXPECT_EQ(activeAfter(2), 0) << "at home there is no battle";
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50209);
  EXPECT_EQ(activeAfter(1), 0) << "the crowd gives this one";
  EXPECT_EQ(activeAfter(99), 0);
  EXPECT_EQ(activeAfter(2), 1);
  EXPECT_EQ(activeAfter(2), 1);
  EXPECT_EQ(activeAfter(5), 2);
  EXPECT_EQ(activeAfter(3), 2);
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50210);
  EXPECT_EQ(talents().getPyramidBattleAttr().size(), 0);
}
