#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "realmTest.h"
#include "voucher.h"

namespace {

class BackpackCtrlTest : public RealmTest {
 protected:
  backpackCtrl& bag() { return module<backpackCtrl>(); }
};

TEST_F(BackpackCtrlTest, SortsItemsIntoBags) {
  Backpack props = bag().getBackpack(gBackpackDef::PROPS);
  EXPECT_EQ(props.getItemCount(100001), 12);
  EXPECT_EQ(bag().getBackpack(gBackpackDef::BEAUTY).getItemCount(100001), 0);
  EXPECT_EQ(bag().getBackpack(gBackpackDef::NORMAL).getList().size(), 1);
  int before = 0;
  for (const BagItem& item : props.getClassifyList(gItemClassifyType::RESOURCE)) {
    EXPECT_EQ(backpackltCtrl::getClassifyType(item.id()), gItemClassifyType::RESOURCE);
    EXPECT_GT(backpackltCtrl::getSequence(item.id()), before);
    before = backpackltCtrl::getSequence(item.id());
  }
}

TEST_F(BackpackCtrlTest, UsesItems) {
  double food = playerGoods::count(gIDDef::FOOD);
  listen("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK");
  bag().reqUseItem(100002, 3);
  EXPECT_EQ(playerGoods::count(gIDDef::FOOD), food + 30000);
  EXPECT_EQ(bag().getItemCount(100002), 15);
  EXPECT_EQ(reply("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK")["itemMap"]["100002"].num(), 15);
  bag().reqUseItem(100002, 16);  // more than the player has
  EXPECT_EQ(bag().getItemCount(100002), 15);

  double left = module<queueCtrl>().queryQueue(gQueueTypeDef::free_build_queue)->getRemainTime();
  bag().reqUseItem(200104, 2, Table{{"qtype", gQueueTypeDef::free_build_queue}});
  EXPECT_EQ(module<queueCtrl>().queryQueue(gQueueTypeDef::free_build_queue)->getRemainTime(),
            left - 7200);
  bag().reqUseItem(200104);  // there is nothing to speed up, so the item stays
  EXPECT_EQ(bag().getItemCount(200104), 3);

  playerGoods::gain(300801, 1);
  const double recalls = bag().getItemCount(300801);
  bag().reqUseItem(300801);  // nothing handles this effect yet
  EXPECT_EQ(bag().getItemCount(300801), recalls);
  {
    static double recalled = 0;
    const FeatureEntry<ItemEffect> recall(
        {gItemEffectDef::MARCH_BACK, [](ItemId, double count, const Value&) {
           recalled += count;
           return std::string_view(gErrDef::Err_None);
         }});
    bag().reqUseItem(300801);
    EXPECT_EQ(recalled, 1);
    EXPECT_EQ(bag().getItemCount(300801), recalls - 1);
  }

  bag().reqUseItem(300201);
  EXPECT_EQ(module<buffCtrl>().queryCityBuff(gBuffEffect::PEACE_SHIELD)->getRemainTime(), 28800);
  bag().reqUseItem(700103, 1, Table{{"group", 3}});
  EXPECT_EQ(bag().getItemCount(200105), 5);
  const double stamina = bag().getItemCount(300401);
  bag().reqUseItem(700101, 2);
  EXPECT_EQ(bag().getItemCount(300401), stamina + 4);
}

// A pack with random contents brings no items that the castle can't use yet, whatever their class.
TEST_F(BackpackCtrlTest, LuckBringsWhatTheCastleCanUse) {
  constexpr int kSupplies = 705602, kBadge = 301101, kSpeedUp = 200301;
  for (int castle : {16, 8}) {
    playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(castle);
    playerGoods::gain(kSupplies, 40);
    const double badges = bag().getItemCount(kBadge), speedUps = bag().getItemCount(kSpeedUp);
    bag().reqUseItem(kSupplies, 40);
    EXPECT_EQ(bag().getItemCount(kBadge) > badges, castle == 16);
    EXPECT_GT(bag().getItemCount(kSpeedUp), speedUps);
  }
}

TEST_F(BackpackCtrlTest, KeepsAllThatIsDescribedAsAnItem) {
  for (const Value& id : backpackltCtrl::ids().values()) {
    const double before = bag().getItemCount(id);
    playerGoods::gain(id, 2);
    EXPECT_EQ(bag().getItemCount(id), before + 2) << id.text();
    EXPECT_EQ(playerGoods::count(id), before + 2) << id.text();
  }
}

TEST_F(BackpackCtrlTest, UsedFindersBringMoreFinds) {
  auto finds = [&] { return bag().getDropGainItemInfos(); };
  EXPECT_TRUE(finds().hasAny);
  EXPECT_EQ(finds().remainCount, 12);
  bag().reqUseItem(811039, 2);
  EXPECT_FALSE(finds().hasAny);
  EXPECT_EQ(finds().remainCount, 52);
  EXPECT_EQ(finds().items[1]["remainCount"], 40);
}

TEST_F(BackpackCtrlTest, OpensThingsWithATimeOfTheirOwn) {
  giveVoucher();
  EXPECT_TRUE(bag().canUseDaiJinQuanItem(kVoucherNumber).canUse);
  EXPECT_FALSE(bag().canUseSurpriseItem(9002).canUse);  // not usable again yet
  tick(3600);
  EXPECT_TRUE(bag().canUseSurpriseItem(9002).canUse);
  const double crystals = bag().getItemCount(100401);
  bag().reqUseDyItem(820201, 9002);
  EXPECT_EQ(bag().canUseSurpriseItem(9002).item->getUseNum(), 2);
  EXPECT_EQ(bag().getItemCount(100401), crystals + 1);
  tick(86400);
  bag().reqUseDyItem(820201, 9002);
  EXPECT_EQ(bag().getItemCount(820201), 0);  // the third use was the last
  tick(86400 * 3);
  EXPECT_FALSE(bag().canUseDaiJinQuanItem(kVoucherNumber).canUse);
}

TEST_F(BackpackCtrlTest, ListsSpeedUpsForAQueue) {
  auto has = [&](const Value& kind, int id) {
    for (const BagItem& item : bag().getSpeedUpItemList(kind))
      if (item.id() == id) return true;
    return false;
  };
  struct {
    Value kind;
    int item;
    bool isListed;
  } cases[] = {
      {{}, 200301, true},
      {gAbbrSpeedUpType::TECH, 200301, true},
      {gAbbrSpeedUpType::TECH, 200201, false},
      {gQueueTypeDef::hostpital_queue, 200201, true},
      {gQueueTypeDef::barracks_queue, 200101, true},
      {gQueueTypeDef::barracks_queue, 200301, false},
      {gAbbrSpeedUpType::TECH, 100001, false},
  };
  for (auto& c : cases) EXPECT_EQ(has(c.kind, c.item), c.isListed) << c.kind.text() << c.item;
}

TEST_F(BackpackCtrlTest, TellsListenersUntilTheyGo) {
  std::vector<double> counts;
  bag().addItemChangeEvent(
      200101, [&](const Value&, double count) { counts.push_back(count); }, "test");
  playerGoods::gain(200101, 2);
  tick();
  playerGoods::gain(200101, 1);
  bag().removeEventListenersByTag("test");
  tick();
  EXPECT_EQ(counts, std::vector<double>{42});
}

TEST_F(BackpackCtrlTest, ForgetsWhatIsNew) {
  int total = bag().getNewItemTotal();
  playerGoods::gain(300101, 1);
  EXPECT_EQ(bag().getNewItemTotal(), total + 1);
  EXPECT_TRUE(bag().getNewItemInfo(300101).byId(300101).isTrue());
  bag().clickNewItem(300101);
  EXPECT_EQ(bag().getNewItemTotal(), total);
  playerGoods::gain(300101, 1);
  playerGoods::gain(300101, -bag().getItemCount(300101));
  EXPECT_EQ(bag().getNewItemTotal(), total) << "it is gone";
  bag().resetNewItemInfoByType(gItemClassifyType::ALL);
  EXPECT_EQ(bag().getNewItemTotal(), 0);
}

// Every item in the player's bags is in the item table and has a picture of its own.
TEST_F(BackpackCtrlTest, DescribesAllItems) {
  for (int kind = gBackpackDef::PROPS; kind <= gBackpackDef::BEAUTY_SKILL; ++kind)
    for (const BagItem& item : bag().getBackpack(kind).getList()) {
      EXPECT_TRUE(backpackltCtrl::isItem(item.id())) << item.id();
      EXPECT_NE(itemDesRead::getIcon(item.id()), "icon_item_common.png") << item.id();
    }
}

}  // namespace
