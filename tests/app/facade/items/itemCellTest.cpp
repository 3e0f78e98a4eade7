/*
 * Puts single cells on an otherwise empty screen and checks their texts, countdowns and touches. A
 * cell is made first and filled by initData, which may be called again with another item; each
 * call has to replace the number and the countdown of the one before.
 */
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/facade/items/itemSingleView.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/realm/items/buffs.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"
#include "voucher.h"

class ItemCellTest : public ClientTest {
 protected:
  // A cell in the upper part of an empty screen.
  Handle<itemSingleView> cell(const Args& params = {}) {
    screen_ = VornDCreateBasePanel("commonTouchView");
    screen_->show();
    Handle<itemSingleView> made = createView<itemSingleView>({}, params);
    screen_->node().addChild(made.node());
    made.node()->setPosition(200, 600);
    return made;
  }
  static Table entry(const BagItem& item) { return {{"itemData", item}}; }
  static BagItem dynamicItem(int id) {
    for (const BagItem& item : module<backpackCtrl>().getBackpack(gBackpackDef::NORMAL).getList())
      if (item.id() == id) return item;
    // An empty item stands for an id that isn't in the bag.
    return {};
  }
  // Kept in the fixture so that a test can add more nodes to the screen after the cell is made.
  Handle<basePanel> screen_;
};

TEST_F(ItemCellTest, TellsHowManyAndForHowLong) {
  constexpr int kSurprise = 820201, kShield = 300201;
  auto one = cell();
  one->initData(entry(dynamicItem(kSurprise)));
  EXPECT_EQ(text("Text_num"), "2/3");
  EXPECT_TRUE(reads("00:25:00"));
  step(2.1);
  // The last digit is left open: after 2.1 seconds the clock may stand at 57 or 58.
  EXPECT_TRUE(reads("00:24:5"));
  step(25 * 60);
  EXPECT_FALSE(reads(":"));  // the countdown is gone, because the item can be opened

  giveVoucher();
  one->initData(entry(dynamicItem(kVoucher)));
  EXPECT_EQ(text("Text_num"), "1/1");
  EXPECT_TRUE(reads("2d 0"));

  one->initData(entry(Table{{"id", kShield}, {"count", 4}}));
  EXPECT_EQ(text("Text_num"), "4");
  EXPECT_FALSE(reads(":"));
  // The effect begins while the player looks at the cell.
  cityBuffs::add(gBuffEffect::SHIELD_CD, 90, 0);
  // The cell was filled before the effect began, so it must notice the change by itself. Of 90
  // seconds, 89 are left after the first full one.
  step(1.1);
  EXPECT_TRUE(reads("00:01:29"));

  double now = serviceFunctions::systemTime();
  // The time is a moment on the server's clock, not a duration: 60 seconds ahead shows a minute,
  // and 60 seconds ago shows no countdown.
  one->initData(entry(Table{{"id", 100001}, {"count", 1}, {"invalidtime", now + 60}}));
  EXPECT_TRUE(reads("00:01:00"));
  one->initData(entry(Table{{"id", 100001}, {"count", 1}, {"invalidtime", now - 60}}));
  EXPECT_FALSE(reads(":"));
  one->initData({});
  EXPECT_FALSE(isShown("Text_num"));
}

TEST_F(ItemCellTest, OnlyATapWithinTheListIsATap) {
  auto one = cell({true});
  one->initData(entry(Table{{"id", 100001}, {"count", 1}}));
  auto list = make<ScrollView>();
  list->setSize(400, 100);
  screen_->node().addChild(list);
  int taps = 0, touches = 0;
  one->setItemDelegate([&](itemSingleView&) { ++taps; });
  one->setItemClickDelegate([&](itemSingleView&, const Touch&, bool) { ++touches; });
  one->setNewVisible(true);
  // A drag reaches the delegate for touches several times, as the finger goes down, moves and
  // lifts, but it must not count as a tap.
  drag(*one->btnItem, {20, 0});
  EXPECT_EQ(taps, 0);
  EXPECT_GT(touches, 1);
  tap(*one->btnItem);
  EXPECT_EQ(taps, 1);
  // The list is 400 by 100 and was not moved, while the cell stands at a height of 600. The same
  // tap is now outside the list, so the count stays at 1.
  one->setScroll(list.get());
  tap(*one->btnItem);
  EXPECT_EQ(taps, 1);
}

TEST_F(ItemCellTest, ARewardSaysWhatItIsWhileTheFingerRests) {
  screen_ = VornDCreateBasePanel("commonTouchView");
  screen_->show();
  auto reward = createView<rewardEventItem>();
  screen_->node().addChild(reward.node());
  reward.node()->setPosition(300, 500);
  reward->initData({{"itemID", 200101}, {"num", 1250000}});
  EXPECT_EQ(text("Text_num"), "1.2M");
  TouchDispatcher& fingers = TouchDispatcher::get();
  fingers.began(0, {300, 500});
  EXPECT_TRUE(isShown("Text_des"));
  fingers.ended(0, {300, 500});
  EXPECT_FALSE(isShown("Text_des"));
}
