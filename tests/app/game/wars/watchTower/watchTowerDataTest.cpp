#include "app/constdef/edition.h"
#include "app/game/wars/watchTower/watchTowerData.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "realmTest.h"

namespace {

class WatchTowerData : public RealmTest, public WatchTowerOwner {
 protected:
  void refreshByData() override { told_ += "moved "; }
  void refreshSinggleByData(const WatchTowerRow&) override { told_ += "changed "; }

  // Returns a march. If `isWeak`, the player's castle is so low that the filter set by `fill` lists
  // the march separately.
  static MarchQueue march(int id, bool isWeak) {
    return Table{{"id", id},
                 {"queueType", 2},
                 {"from", Table{{"castleLv", isWeak ? 5 : 30}, {"totalFc", 1}}}};
  }
  void fill(watchTowerData& list, int normal, int weak) {
    module<allianceWarSettingCtrl>().updateSetting(
        Table{{"single", true}, {"level", true}, {"levelNum", 20}});
    for (int i = 1; i <= normal + weak; ++i) list.dataLinkAdd(i, march(i, i > normal), true);
  }
  std::string told_;
};

TEST_F(WatchTowerData, HangsBothListsFromTheTop) {
  watchTowerData empty(*this, 600);
  EXPECT_EQ(empty.getScrollMaxHeight().maxHeight, 600);
  EXPECT_TRUE(empty.getTableData().empty());
  EXPECT_FALSE(empty.isHasQueue() || empty.checkIgnore());

  struct Case {
    const char* edition;
    double filteredTop;
  };
  for (const Case& c : {Case{"kest", 635}, Case{"zym", 650}}) {
    setEdition(c.edition);
    watchTowerData list(*this, 1000);
    fill(list, 2, 1);
    EXPECT_EQ(list.getScrollMaxHeight().maxHeight, 1000);
    EXPECT_EQ(list.getScrollMaxHeight().queueFilterHeight, 700);
    ASSERT_EQ(list.getTableData().size(), 2u);
    EXPECT_EQ(list.getTableData()[1].beginHeight, c.filteredTop);
  }
  setEdition("");
}

TEST_F(WatchTowerData, FindsEachMarchByItsIdThroughAllChanges) {
  watchTowerData list(*this, 600);
  fill(list, 3, 0);
  list.dataLinkDelete(1);
  list.dataLinkUpdate(3, march(3, false));
  list.dataLinkUpdate(2, march(2, true));
  list.dataLinkAdd(3, march(3, false));
  list.dataLinkAdd(4, march(4, false));
  list.dataLinkUpdate(99, march(99, false));
  list.dataLinkDelete(99);
  EXPECT_EQ(told_, "moved changed moved changed moved moved ");
  ASSERT_EQ(list.getQueueByType(false).size(), 2u);
  EXPECT_EQ(list.getQueueByType(false)[1]->id, 4);
  ASSERT_EQ(list.getQueueByType(true).size(), 1u);
  EXPECT_EQ(list.getQueueByType(true)[0]->id, 2);

  list.ignoreQueue(99);
  for (int id : {2, 3}) list.ignoreQueue(id);
  EXPECT_TRUE(list.checkIgnore());
  list.ignoreQueue(4);
  EXPECT_FALSE(list.checkIgnore());
  list.noIgnoreQueue(2);
  EXPECT_TRUE(list.checkIgnore());
}

}  // namespace
