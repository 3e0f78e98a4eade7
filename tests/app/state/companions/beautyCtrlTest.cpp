#include <set>

#include "app/realm/shared/goods.h"
#include "app/state/base/playerBonus.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "realmTest.h"

namespace {

using BeautyCtrlTest = RealmTest;

TEST_F(BeautyCtrlTest, EachDayBringsItsCoffee) {
  tick(1);
  const Value coffee = beautyltCtrl::coffeeItem();
  playerGoods::gain(coffee, -playerGoods::count(coffee));
  tick(86400);
  EXPECT_EQ(playerGoods::count(coffee), 4);
  playerGoods::gain(coffee, 10);
  tick(86400);
  EXPECT_EQ(playerGoods::count(coffee), 14) << "what the player has stays";
  EXPECT_TRUE(backpackltCtrl::getBeautyItems().byId(coffee).isNothing()) << "a cup is no present";
}

// Players who lack presents or books for a companion are sent to the tribute shop, so it must sell
// all of them.
TEST_F(BeautyCtrlTest, TributeBringsAllThatCompanionsWantInTime) {
  std::set<int> brought;
  for (const Value& id : beautyltCtrl::tributeIds().values())
    brought.insert(beautyltCtrl::getTributeData(id).itemId());
  for (const Table& wanted :
       {backpackltCtrl::getBeautyItems(), backpackltCtrl::getBeautySkillItems()})
    for (const Table::Entry& item : wanted)
      EXPECT_TRUE(brought.contains(Value(item.key).integer())) << item.key.text();
}

TEST_F(BeautyCtrlTest, SkillsDoWhatTheyTell) {
  Beauty companion = module<beautyCtrl>().getBeautyMgr().getBeauty(1);
  auto with = [&](int skill, PlayerBonus bonus) {
    companion.skills(Table::list({skill}));
    return bonusOf(bonus);
  };
  constexpr int kStudy = 202, kMarch = 303;
  EXPECT_NEAR(with(kStudy, PlayerBonus::Research) - with(kMarch, PlayerBonus::Research), 0.05,
              1e-9);
  EXPECT_NEAR(with(kMarch, PlayerBonus::March) - with(kStudy, PlayerBonus::March), 0.04, 1e-9);

  // The skill in the companion's second slot replaces the one in her first slot.
  const double none = with(kStudy, PlayerBonus::FoodOutput);
  companion.skills({{"8", 101}, {"11", 111}});
  EXPECT_NEAR(bonusOf(PlayerBonus::FoodOutput) - none, 0.16, 1e-9);
}

}  // namespace
