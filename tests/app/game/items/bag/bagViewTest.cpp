/*
 * Checks the bag: choosing and using items, the information that opens below a row, the kinds,
 * marks for new things, packs and the game guide. Helpers find an item's cell in the scroll list,
 * bring it into view and hand back its button for tapping. Items are used through the buttons or
 * directly through backpackCtrl, and the result is read from the counts, the cells and the
 * recorded panels and messages. Calling forget clears those records, so it has to come before the
 * action whose effects are counted.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/items/itemSingleView.h"
#include "app/facade/items/itemSources.h"
#include "app/game/items/bag/bagView.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"

class BagViewTest : public ClientTest {
 protected:
  static constexpr int kWood = 100102, kHour = 200104, kSword = 300321, kSurprise = 820201;

  // Returns the cells in child order, which is the order of places in the bag, and skips children
  // that aren't item cells. The pointers own nothing.
  std::vector<itemSingleView*> cells() {
    std::vector<itemSingleView*> found;
    for (const Ref<Node>& child : node("Size_ScrollView_bag").holder().children())
      if (auto* cell = child->view<itemSingleView>()) found.push_back(cell);
    return found;
  }
  // Gives null when the current kind doesn't show the item, which tests use to check absence. The
  // helper cell dereferences the result without a check, so it may be used only for an item that
  // is in the list.
  itemSingleView* cellOf(int itemId) {
    for (itemSingleView* cell : cells())
      if (cell->tableItem()["itemData"]["id"] == itemId) return cell;
    return nullptr;
  }
  // The item's cell, scrolled into view.
  Node& cell(int itemId) { return shown(*cellOf(itemId)); }
  Node& shown(itemSingleView& cell) {
    auto& list = static_cast<ScrollView&>(node("Size_ScrollView_bag"));
    // Cell positions count from the bottom and the offset from the top. With an inner height of
    // 4000 and a cell at 3000, the cell lies 1000 below the top; an offset of 700 puts it 300
    // below the upper edge of the list.
    list.setOffset({0, list.innerSize().height - cell.node().y() - 300});
    return *cell.btnItem;
  }
  static double middleOf(const Node& node) { return node.worldBox().x + node.worldBox().width / 2; }
  void use(int itemId, double count) {
    module<backpackCtrl>().reqUseItem(itemId, count);
    step(0.1);
  }
  template <class T>
  T& viewOf(const char* inside) {
    // Climbs from the named node to the nearest ancestor that carries the view. There must be one,
    // because the loop has no other end.
    Node* n = &node(inside);
    while (!n->view<T>()) n = n->parent();
    return *n->view<T>();
  }
};

TEST_F(BagViewTest, ThingsTellWhatTheyAreAndAreUsed) {
  for (const char* language : {"en", "ar"}) {
    for (const char* edition : {"kest", "zym"}) {
      begin({.edition = edition, .language = language});
      open("bagView");
      step(0.1);
      EXPECT_FALSE(isShown("Image_arr"));
      tap(cell(kWood));
      step(0.5);
      EXPECT_TRUE(isShown("Button_use"));
      EXPECT_FALSE(isShown("Button_examine"));
      EXPECT_NEAR(middleOf(node("Image_arr")), middleOf(cell(kWood)), 20);

      // Read before the use because the chooser shows it as "/count". The cast to int matters:
      // to_string of a double would give something like "5.000000".
      double count = module<backpackCtrl>().getItemCount(kWood);
      tap("Button_use");
      // The chooser starts at the full count, so one step down uses all but one.
      tap("Button_sub");
      // The information and the chooser both have a Button_use. Looking beside the count picks the
      // one in the chooser.
      tap(beside("/" + std::to_string(int(count)), "Button_use"));
      step(1);
      EXPECT_EQ(module<backpackCtrl>().getItemCount(kWood), 1);
      EXPECT_TRUE(isShown("Image_arr")) << "it is chosen still";
      // Tapping the chosen cell a second time takes the choice back.
      tap(cell(kWood));
      step(0.1);
      EXPECT_FALSE(isShown("Image_arr"));
    }
  }
}

// The answer to the first use arrives before the second use, or while its count is being chosen.
TEST_F(BagViewTest, APlayerWhoUsesAnItemTwiceIsOfferedWhatIsLeft) {
  // Three steps down leave 3 of the item. At 0 seconds the answer is there before the chooser
  // opens again. At 1 second it opens with the old count, and the late answer must correct both
  // the limit and the chosen number to 3.
  for (double seconds : {0.0, 1.0}) {
    begin();
    open("bagView");
    step(0.1);
    tap(cell(kWood));
    step(0.5);
    replies({.seconds = seconds});
    tap("Button_use");
    for (int i = 0; i < 3; ++i) tap("Button_sub");
    tap(node("Button_use"));
    step(0.1);
    tap("Button_use");
    step(1.1);
    EXPECT_EQ(text("Text_denominator"), "/3");
    EXPECT_EQ(text("TextField_count"), "3");
  }
}

TEST_F(BagViewTest, WhatIsUsedUpIsNotChosenAnyMore) {
  open("bagView");
  step(0.1);
  tap(cell(kSword));
  step(0.5);
  module<backpackCtrl>().reqUseItem(kSword, 1);
  step(0.1);
  // The cell outlives its item for a moment: it is still there after 0.1 seconds and must be gone,
  // along with the arrow, 0.6 seconds later.
  EXPECT_TRUE(cellOf(kSword)) << "its use is shown first";
  step(0.6);
  EXPECT_FALSE(cellOf(kSword));
  EXPECT_FALSE(isShown("Image_arr"));
}

TEST_F(BagViewTest, WhatWasInAPackIsShown) {
  constexpr int kKeys = 700102;
  open("bagView");
  step(0.1);
  forget();
  use(kWood, 1);
  // Plain wood opens no panel. Two keys used together open a single one, and the count then runs
  // on to 2 with the chest, as forget isn't called again.
  EXPECT_TRUE(opened("commonOpenGiftView").empty());
  use(kKeys, 2);
  ASSERT_EQ(opened("commonOpenGiftView").size(), 1u);
  EXPECT_TRUE(reads("You got"));
  constexpr int kGemChest = 1000061;
  module<shopCtrl>().reqBuyInItemShop(kGemChest, 1, true);
  step(0.1);
  EXPECT_EQ(opened("commonOpenGiftView").size(), 2u) << "bought and opened at once";
}

TEST_F(BagViewTest, TheContentOfAPackIsShownOnceWhenTwoBagsAreOpen) {
  constexpr int kKeys = 700102;
  open("bagView");
  step(1501);
  tap(cell(kHour));
  step(0.5);
  // This way leads from the first bag to a second one on top of it. Both hear of the opened pack,
  // yet only one panel may appear.
  for (const char* way : {"Button_go", "Button_shop", "Button_bag"}) {
    tap(way);
    step(0.5);
  }
  forget();
  use(kKeys, 1);
  EXPECT_EQ(opened("commonOpenGiftView").size(), 1u);
  tap("Button_close");
  step(0.5);
  tap(cell(kSurprise));
  step(0.5);
  // Without this the panel from the keys would be counted again.
  forget();
  tap("Button_use");
  tap("OK");
  step(0.5);
  EXPECT_EQ(opened("commonOpenGiftView").size(), 1u);
}

TEST_F(BagViewTest, TheInformationPushesTheRowsBelowAndStaysInSight) {
  open("bagView");
  step(0.1);
  // Starts in the first row, goes on to lower ones and comes back up, so the information also has
  // to move while it is already open elsewhere.
  for (int place : {0, 18, 21, 2}) {
    itemSingleView* chosen = cells()[std::size_t(place)];
    tap(shown(*chosen));
    step(0.5);
    const Rect list = node("Size_ScrollView_bag").worldBox(),
               info = node("Image_arr").parent()->worldBox();
    // In world coordinates y grows upwards. The lower edge of the information and the upper edge
    // of the chosen cell must both lie within the list, give or take 1.
    EXPECT_GE(info.y, list.y - 1) << place;
    EXPECT_LE(chosen->btnItem->worldBox().top(), list.top() + 1) << place;
    // The first place of the following row: 18 / 4 * 4 + 4 is 20, and 21 gives 24. Its cell must
    // begin below the information.
    const int next = place / 4 * 4 + 4;
    EXPECT_LE(cells()[std::size_t(next)]->btnItem->worldBox().top(), info.y + 10) << place;
  }
}

TEST_F(BagViewTest, AllPlacesAreThereInRowsOfFour) {
  open("bagView");
  step(0.1);
  EXPECT_EQ(cells().size() % 4, 0u);
  EXPECT_GE(cells().size(), 60u);
  // Scrolls to the very end first, so the change to a shorter kind happens from far down the list.
  shown(*cells().back());
  tap("War");
  step(0.6);
  EXPECT_EQ(cells().size(), 40u);
  EXPECT_FALSE(cellOf(kWood));
  tap("Button_right1");
  step(0.1);
  EXPECT_TRUE(cellOf(kWood));
}

TEST_F(BagViewTest, WhatIsNewIsMarkedUntilItWasSeen) {
  auto& bags = module<backpackCtrl>();
  auto isNew = [&](int kind) { return !bags.getNewItemInfoByType(kind).isEmpty(); };
  Handle<View> bag = open("bagView");
  step(0.1);
  EXPECT_EQ(cells()[0]->tableItem()["itemData"]["id"], 200105) << "what is new comes first";
  EXPECT_TRUE(node("Button_right3").find("Sprite_new")->isVisible());
  tap(cell(kSword));
  step(0.5);
  // Choosing an item counts as seeing it. The sword was the only new thing of its kind, so the
  // mark on the tab goes too.
  EXPECT_FALSE(bags.getNewItemInfo(kSword).byId(kSword).isTrue());
  EXPECT_FALSE(node("Button_right3").find("Sprite_new")->isVisible()) << "nothing else is new";
  tap(cell(kSurprise));
  // The surprise's mark is kept under 9002, not under its item id.
  EXPECT_FALSE(bags.getNewItemInfoByType(gItemClassifyType::ALL).byId(9002).isTrue());
  EXPECT_TRUE(isNew(gItemClassifyType::OTHER));
  forget();
  tap("Button_close");
  step(0.1);
  // Closing the bag clears the marks that are left, including those of things never chosen, and
  // reports it once with a count of 0.
  EXPECT_FALSE(isNew(gItemClassifyType::ALL));
  ASSERT_EQ(sent("MESSAGE_GREEN_POINT_UPDATE").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_GREEN_POINT_UPDATE")[0]["count"], 0);
}

TEST_F(BagViewTest, AKindBeginsWithItsOwnNewThings) {
  constexpr int kGuideItem = 700101;
  playerGoods::gain(kGuideItem, -module<backpackCtrl>().getItemCount(kGuideItem));
  // The surprise gift, which is far down the list.
  records("backpack").set("newItems", Table{{"9002", true}});
  open("bagView");
  step(0.1);
  const auto& list = static_cast<ScrollView&>(node("Size_ScrollView_bag"));
  EXPECT_GT(list.offset().y, 1000);
  use(kWood, 1);
  tap("War");
  step(0.1);
  // War has nothing new, so it starts at the top and doesn't inherit the offset of the kind
  // before.
  EXPECT_EQ(list.offset().y, 0);
}

TEST_F(BagViewTest, TheGuideFindsWhatItSpeaksOf) {
  open("bagView");
  step(0.1);
  EXPECT_EQ(sent("MESSAGE_GUIDE_CHECK_MODULE").size(), 1u);
  auto& bag = viewOf<bagView>("Button_bag");
  EXPECT_EQ(bag.gameGuide_getTarget("viewShop", {}), &node("Button_shop"));
  EXPECT_EQ(bag.gameGuide_getTarget("viewClose", {}), &node("Button_close"));
  // Besides returning the cell, this request chooses the item, which is why Button_use is shown
  // right afterwards without a step. The request for noviceGift returns the button inside the cell
  // instead.
  EXPECT_EQ(bag.gameGuide_getTarget("getItemToUse", {{"itemID", kSword}}), &cellOf(kSword)->node());
  EXPECT_TRUE(isShown("Button_use"));
  EXPECT_EQ(bag.gameGuide_getTarget("Button_use", {}), &node("Button_use"));
  EXPECT_EQ(bag.gameGuide_getTarget("noviceGift", {{"itemID", 700101}}), &cell(700101));
  // Here the guide gets no target but a message that ends the step, carrying the number passed as
  // endStep.
  EXPECT_FALSE(bag.gameGuide_getTarget("getItemToUse", {{"itemID", kWood}, {"endStep", 7}}));
  ASSERT_EQ(sent("MESSAGE_SERVER_GUIDE_STEP_END").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_SERVER_GUIDE_STEP_END")[0]["step"], 7);

  begin({.edition = "zym"});
  open("bagView");
  EXPECT_TRUE(sent("MESSAGE_GUIDE_CHECK_MODULE").empty());
}

TEST_F(BagViewTest, CompanionsHaveABagOfTheirOwn) {
  Handle<basePanel> items = VornDCreatePanel("bagItemsView");
  // Set before show, so that the list is filled with the companions' things from the start.
  items->call("setIsBeautyBag", {true});
  items->node().setPosition(0, 920);
  items->show();
  step(0.1);
  EXPECT_TRUE(cellOf(500602));
  EXPECT_FALSE(cellOf(kWood));
  EXPECT_FALSE(isShown("Button_right0"));
  items->call("removeRedPoint");
  EXPECT_EQ(sent("MESSAGE_UI_BEAUTY_VIEW_BAG_RED_POINT").size(), 1u);
  EXPECT_TRUE(sent("MESSAGE_GREEN_POINT_UPDATE").empty());
}

TEST_F(BagViewTest, TheChosenKindIsMarkedInTheSecondEdition) {
  begin({.edition = "zym"});
  open("bagView");
  step(0.1);
  for (const char* kind : {"Button_right2", "Button_right0"}) {
    tap(kind);
    // No step follows the tap: the mask must take over the tab's position and words at once.
    EXPECT_EQ(node("Node_tab_mask").x(), node(kind).x());
    EXPECT_EQ(text("text_tab_mask"), text(*node(kind).child("text_tab")));
  }
  for (std::size_t i = 0; i < cells().size(); ++i)
    EXPECT_EQ(cells()[i]->node().child("sprite_line") != nullptr, i % 4 == 0);
}

TEST_F(BagViewTest, ASurpriseIsFoundOnTheMap) {
  for (const bool isClosed : {false, true}) {
    begin();
    open("bagView");
    step(1501);
    tap(cell(kSurprise));
    step(0.5);
    // The delay leaves time to close the bag before the answer comes. The bag shows the gift, so
    // one panel is expected while it is open and none once it has been closed.
    replies({.seconds = 1});
    tap("Button_use");
    tap("OK");
    if (isClosed) tap("Button_close");
    step(1.1);
    EXPECT_FALSE(isShown("Button_use"));
    EXPECT_EQ(opened("commonOpenGiftView").size(), !isClosed) << "tells what was in it";
  }
}

TEST_F(BagViewTest, ASaleSetsTheShopsButtonOnFire) {
  open("bagView");
  // The flames are an extra child of the button, so more than one child means that it burns.
  auto burns = [&] { return node("Button_shop").children().size() > 1; };
  EXPECT_TRUE(burns());
  clock_.step(86400);
  // The day alone doesn't put the fire out here; this message makes the bag look at the sale
  // again, and it must do so at once, as no step follows.
  VornDSendMessage("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH");
  EXPECT_FALSE(burns());
}
