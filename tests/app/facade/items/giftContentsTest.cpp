/*
 * Compares what gifts are said to contain with the items' own results: first a gift from which the
 * player picks, then a list of rewards summed into resources and time.
 */
#include "app/common/language/i18n.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/giftContents.h"
#include "app/state/items/backpackltCtrl.h"
#include "clientTest.h"

class GiftContentsTest : public ClientTest {};

TEST_F(GiftContentsTest, AChoiceGiftTellsWhatOnePickGives) {
  // One pick gives two resource items, or three speed-ups.
  constexpr int gift = 700103, wood = gIDDef::WOOD;
  Table pairs = backpackltCtrl::getResult(gift).table();
  ASSERT_EQ(backpackltCtrl::getItemType(gift), gItemType::CHOISE_GIFT);
  double inOne = 0;
  int place = 0;
  // The table is flat and counts from 1, with the item ids at the odd places. Stepping by two
  // visits only those, and (i + 1) / 2 turns a place into the number of the choice: i = 5 is the
  // third.
  for (int i = 1; i < pairs.size(); i += 2) {
    Value first = backpackltCtrl::getResult(pairs[i])[1];
    if (first["id"] != wood) continue;
    inOne = first["count"].num();
    place = (i + 1) / 2;
  }
  ASSERT_GT(inOne, 0);
  EXPECT_EQ(VornDChooseGiftToResCount(gift, wood), 2 * inOne);
  EXPECT_EQ(VornDGetChooseGiftResOrder(gift, wood), place);
  EXPECT_EQ(VornDGetChooseGiftResOrder(gift, gIDDef::GOLD), 0);
  EXPECT_EQ(VornDChooseGiftToResCount(pairs[1], wood), 0) << "nothing to choose from";
}

TEST_F(GiftContentsTest, AListOfRewardsSumsItsResourcesAndItsTime) {
  constexpr int hour = 200104, wood = 100104;
  auto list = [](std::initializer_list<std::pair<int, int>> rewards) {
    Table all;
    for (auto [id, count] : rewards) all.push(Table{{"id", id}, {"count", count}});
    return VornDGetGiftRewardsContentDesc(all);
  };
  EXPECT_EQ(list({{gIDDef::GOLD, 500}}).text, "");
  GiftRewards time = list({{gIDDef::GOLD, 500}, {hour, 2}});
  // Two items of 3600 seconds each; the gold beside them adds nothing.
  EXPECT_EQ(time.speedUp, 7200);
  EXPECT_EQ(time.text, i18n("common_text_4626", {{"hour", 2}, {"resource", 0}}));
  GiftRewards both = list({{hour, 1}, {wood, 2}});
  EXPECT_EQ(both.resources, 300000);
  EXPECT_NE(both.text, time.text);
}
