#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/giftOffers.h"
#include "app/facade/rewards/dropItem.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "clientTest.h"

using NoticesTest = ClientTest;

TEST_F(NoticesTest, AThingLeapsAndFalls) {
  VornDShowDropItem({{"itemID", 100102}, {"num", 2}}, {100, 300}, {500, 200}, 40, 120, 0.5, 0.5);
  step(0.1);
  Node& thing = node("eventSurpriseDropItem");
  step(0.4);
  EXPECT_NEAR(thing.x(), 140, 2);
  EXPECT_NEAR(thing.y(), 420, 2);
  Weak<Node> gone(&thing);
  step(0.7);
  EXPECT_FALSE(gone.lock() && gone.lock()->isOnStage());
}

TEST_F(NoticesTest, AGiftForTheAllianceIsDescribedUntilATap) {
  open("bagView");
  Value gift = backpackltCtrl::getItemArray(gItemType::ALLIANCE_GIFT)[1];
  ASSERT_FALSE(gift.isNothing());
  gShowAllianceGiftTip(gift, &node("Button_close"));
  step(0.1);
  EXPECT_TRUE(reads(itemDesRead::getName(gift)));
  tap("commonTouchView");
  step(0.1);
  EXPECT_FALSE(reads(itemDesRead::getDes(gift)));
}
