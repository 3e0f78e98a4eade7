/*
 * Tests the bag and its shop through what the player taps and reads, from choosing an item to
 * using or buying it. Cells have no names of their own, so they are looked up by item id in the
 * scroll list. The cells can change after a tap, so a test looks them up again instead of keeping
 * a pointer.
 */
#include "app/facade/itemSources.h"
#include "app/facade/widgets/itemSingleView.h"
#include "app/state/backpackCtrl.h"
#include "clientTest.h"

class BagViewTest : public ClientTest {
 protected:
  static constexpr int kWood = 100102, kHour = 200104;

  // Searches depth first and gives the button of the first matching cell, or null. A cell with
  // another id ends its branch, as its children aren't searched.
  Node* cellOf(const Node& in, int itemId) {
    if (auto* cell = in.view<itemSingleView>())
      return cell->tableItem()["itemData"]["id"] == itemId ? cell->btnItem : nullptr;
    for (const Ref<Node>& child : in.children())
      if (Node* found = cellOf(*child, itemId)) return found;
    return nullptr;
  }
  // The item must be in the list, since the result is dereferenced unchecked. Use cellOf() to test
  // for absence.
  Node& cell(int itemId) { return *cellOf(node("ScrollView_list"), itemId); }
};

TEST_F(BagViewTest, ThingsTellWhatTheyAreAndAreUsed) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("bagView");
    EXPECT_FALSE(isShown("Image_arr"));
    tap(cell(kWood));
    step(0.1);
    EXPECT_TRUE(isShown("Button_use"));
    EXPECT_FALSE(isShown("Button_examine"));
    EXPECT_NEAR(node("Image_arr").toWorld()(Point()).x, cell(kWood).toWorld()(Point()).x + 76, 20);

    double count = module<backpackCtrl>().getItemCount(kWood);
    tap("Button_use");
    // One less than the full count is used, so one piece remains and its cell can be tapped again
    // below.
    tap("Button_sub");
    // The bag has a Button_use too, so the one beside the "/count" text is meant.
    tap(beside("/" + std::to_string(int(count)), "Button_use"));
    step(1);
    EXPECT_EQ(module<backpackCtrl>().getItemCount(kWood), 1);
    // A second tap on the chosen cell takes the choice back.
    tap(cell(kWood));
    step(0.1);
    EXPECT_FALSE(isShown("Image_arr"));
  }
}

TEST_F(BagViewTest, KindsStandApart) {
  open("bagView");
  EXPECT_TRUE(cellOf(node("ScrollView_list"), kWood));
  tap("War");
  step(0.1);
  EXPECT_FALSE(cellOf(node("ScrollView_list"), kWood));
  tap("Resources");
  step(0.1);
  EXPECT_TRUE(cellOf(node("ScrollView_list"), kWood));
}

TEST_F(BagViewTest, TheShopShowsWhatThePlayerWasLedTo) {
  VornDJumpBagShopByItem(kHour);
  step(0.1);
  EXPECT_TRUE(reads("1-Hour Speed-Up"));
  tap(beside("10/10", "Button_buy"));
  tap("Button_Buy");
  step(0.5);
  EXPECT_TRUE(reads("9/10"));
}
