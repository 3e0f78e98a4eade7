#include "app/common/panels/panelFactory.h"
#include "app/facade/items/itemOffers.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/items/backpackltCtrl.h"
#include "clientTest.h"

class ItemDetailTest : public ClientTest {
 protected:
  static Table reward(int id, const Value& num) { return {{"itemID", id}, {"num", num}}; }
  // The cells' x positions in their rows, row by row.
  std::vector<double> cellsAcross() {
    std::vector<double> places;
    for (const Ref<Node>& row : node("ScrollView_content").holder().children())
      for (const Ref<Node>& child : row->children())
        if (child->view<rewardEventItem>()) places.push_back(child->x());
    return places;
  }
  void openWith(int count) {
    Table list;
    for (int i = 0; i < count; ++i) list.push(reward(100001, i + 1));
    Handle<basePanel> view = VornDCreatePanel("itemDetailView");
    view->call("initFakeData", {Table{{"name", "A pack"}, {"itemList", list}}});
    view->show();
  }
};

TEST_F(ItemDetailTest, TheLastRowStandsWhereTheEditionWantsIt) {
  struct Case {
    const char *edition, *language;
    double first, sixth;
  };
  for (const Case& c :
       {Case{"kest", "en", 63.5, 63.5}, {"zym", "en", 83.5, 226}, {"zym", "ar", 463.5, 321}}) {
    begin({.edition = c.edition, .language = c.language});
    openWith(7);
    std::vector<double> places = cellsAcross();
    ASSERT_EQ(places.size(), 7u);
    EXPECT_EQ(places[0], c.first) << c.edition << c.language;
    EXPECT_EQ(places[5], c.sixth) << c.edition << c.language;
  }
}

TEST_F(ItemDetailTest, EveryPackThatCanBeLookedIntoHoldsSomething) {
  for (const Value& id : backpackltCtrl::ids().values()) {
    if (!VornDItemShowContent(id)) continue;
    const auto [fixed, random] = backpackltCtrl::getResultGroup(id);
    EXPECT_FALSE(fixed.isEmpty() && random.isEmpty()) << id.text();
  }
}

TEST_F(ItemDetailTest, AListOfCountsIsAsManyCells) {
  Handle<basePanel> view = VornDCreatePanel("itemDetailView");
  view->call("initFakeData",
             {Table{{"randomItemList", Table::list({reward(100001, Table::list({10, 20}))})}}});
  view->show();
  EXPECT_TRUE(reads("10"));
  EXPECT_TRUE(reads("20"));
  EXPECT_TRUE(reads("Possible contents"));
  EXPECT_FALSE(reads("Guaranteed"));
}

TEST_F(ItemDetailTest, TheSecondEditionsWindowIsNoLargerThanItsContents) {
  begin({.edition = "zym"});
  openWith(20);
  double large = node("Image_bg").height();
  begin({.edition = "zym"});
  openWith(3);
  EXPECT_LT(node("Image_bg").height(), large);
}

TEST_F(ItemDetailTest, TheWindowStandsInTheMiddleOfEveryScreen) {
  for (const char* edition : {"kest", "zym"})
    for (const double height : {853, 1386}) {
      begin({.edition = edition, .height = height});
      open("itemDetailView");
      const Rect window = node("Image_bg").worldBox();
      EXPECT_NEAR(window.y, height - window.top(), 1) << edition << height;
    }
}

TEST_F(ItemDetailTest, TheCloseButtonMayLeadOn) {
  begin({.edition = "zym"});
  int calls = 0;
  Handle<basePanel> view = VornDCreatePanel("itemDetailView");
  view->call("setCloseBtnCallback", {Function([&](const Args&) {
               ++calls;
               return Value();
             })});
  view->initData({700102});
  view->show();
  tap("Claim");
  step(0.1);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(view->isOnStage());
}

TEST_F(ItemDetailTest, APackToChooseFromSaysSo) {
  Handle<basePanel> view = VornDCreatePanel("itemDetailView");
  view->initData({700103});
  view->show();
  EXPECT_TRUE(reads("Choose one of these"));
  EXPECT_FALSE(reads("Guaranteed"));
  EXPECT_EQ(cellsAcross().size(), 4u);
}
