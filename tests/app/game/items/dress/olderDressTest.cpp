/*
 * Tests the older shop for castle looks: its cart, its wardrobe, its strip of cards and its tabs.
 * The cart is kept by the shop module, so a test can fill it there or with taps and then compare
 * the count, the sum on the screen and the player's gold. The call to replies decides how orders
 * are answered from then on, whether refused, late or as usual, so it has to stand before the tap
 * that sends the order.
 */
#include "app/common/rules/serviceFunctions.h"
#include "app/game/items/dress/older/castleChangeFloor.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/widgets/checkBox.h"

class OlderDressTest : public ClientTest {
 protected:
  dressCtrl& dresses() { return module<dressCtrl>(); }
  shopCtrl& shop() { return module<shopCtrl>(); }
  int inCart() { return shop().getDressShoppingCartList().count; }
};

TEST_F(OlderDressTest, TheCartBuysWhatIsTicked) {
  open("castleChangeCartView/empty");
  EXPECT_FALSE(static_cast<Button&>(node("Button_buy")).isEnabled());
  shop().addToShoppingCart(2000001);  // costs 300
  shop().addToShoppingCart(2000002);  // costs 980
  shop().addToShoppingCart(2000009);  // costs 4,700, a reduced price
  step(0.5);
  // All three are ticked as soon as they are added: 300 + 980 + 4,700 = 5,980. Without the tick at
  // 4,700 the sum falls to 1,280.
  EXPECT_EQ(text("Text_gold"), "5,980");
  tap(beside("4,700", "CheckBox_buy"));
  EXPECT_EQ(text("Text_gold"), "1,280");
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap(beside("980", "Button_delete"));
  step(0.5);
  EXPECT_EQ(text("Text_gold"), "5,980") << "it is still there";
  replies({});
  tap(beside("980", "Button_delete"));
  step(0.5);
  EXPECT_EQ(text("Text_gold"), "5,000") << "what is left is ticked anew";
  // Only the look for 300 stays ticked, so the order leaves the one for 4,700 in the cart and
  // inCart() is 1 at the end.
  tap(beside("4,700", "CheckBox_buy"));

  const double gold = playerGoods::count(1001);
  replies({.refusal = gErrDef::Err_GOLD_NOT_REACH});
  tap("Button_buy");
  tap("Button_yes");
  step(1);
  replies({});
  tap("Button_buy");  // buying works again after a refusal
  tap("Button_yes");
  step(1);
  EXPECT_TRUE(dresses().ownDress(80510011));
  EXPECT_EQ(inCart(), 1);
  EXPECT_LE(playerGoods::count(1001), gold - 300);
}

// The sale ends while the player reads the question, or while the order is on its way.
TEST_F(OlderDressTest, NobodyPaysMoreThanHeWasAskedForWhenASaleEnds) {
  // The sale ends 5 seconds after it is set. With 0 the player agrees at once, and the end falls
  // into the 8 seconds that the order takes. With 10 the sale is over before he agrees.
  for (const double read : {0, 10}) {
    begin({.edition = "kest"});
    // Takes out what the cart holds at the start, so that the count of 1 at the end can only mean
    // that 2000009 is still there.
    shop().removeFromShoppingCart(2000028);
    shop().addToShoppingCart(2000009);
    records("shop")["dressSales"]["2000009"].table().set("endTime",
                                                         serviceFunctions::systemTime() + 5);
    open("castleChangeCartView", {});
    step(0.5);
    const double gold = playerGoods::count(1001);
    tap("Button_buy");
    step(read);
    replies({.seconds = 8});
    tap("Button_yes");
    step(9);
    EXPECT_EQ(playerGoods::count(1001), gold) << read;
    EXPECT_EQ(inCart(), 1);
  }
}

TEST_F(OlderDressTest, APlayerWhoBuysALookInTwoWaysBeforeAnAnswerPaysOnce) {
  struct Case {
    int entry, look;
    double price;
  };
  for (const Case c : {Case{2000009, 80510100, 4700}, Case{2000001, 80510011, 300}}) {
    // The two ways to order the same look again: once more from the shop, or through the cart.
    const Fn<void()> again[] = {
        [&] { shop().buyInDressShop(c.entry, 1, true); },
        [&] {
          shop().buyInDressShoppingCart(Table{{std::to_string(c.entry), 1}});
        }};
    for (const auto& order : again) {
      begin({.edition = "kest"});
      playerGoods::gain(1001, 10000);
      const InGame game(*this);
      const double gold = playerGoods::count(1001), had = dresses().lastsFor(c.look);
      // Each answer takes 3 seconds. The second order goes out after 1 second, while the first is
      // still on its way, and the 4 seconds that follow are enough for both answers.
      replies({.seconds = 3});
      shop().buyInDressShop(c.entry, 1, false);
      step(1);
      order();
      step(4);
      EXPECT_GT(dresses().lastsFor(c.look), had);
      EXPECT_EQ(playerGoods::count(1001), gold - c.price);
    }
  }
}

TEST_F(OlderDressTest, DressesAreBoughtWornAndFound) {
  Handle<View> screen = open("oldCastle");
  step(1);
  tap("980");
  tap("Button_gold");
  tap("Button_yes");
  step(1);
  EXPECT_TRUE(dresses().ownDress(80510012));

  tap("Button_shop");  // changes from the shop to the wardrobe
  step(0.5);
  EXPECT_FALSE(isShown("Button_gold"));
  screen->call("jumpToDressByID", {80510120, false});
  step(0.5);
  EXPECT_EQ(text("Text_curDressName"), "Scarlet Fortress");
  tap("Button_buy");
  step(0.5);
  EXPECT_EQ(dresses().getCurDressID("1"), 80510120);
  screen->call("jumpToDressByID", {80510000, false});
  tap("Button_buy");
  step(0.5);
  // The classic castle isn't stored as a look of its own: while it is worn, the current look is
  // nothing.
  EXPECT_TRUE(dresses().getCurDressID("1").isNothing()) << "the classic castle";
  screen->call("jumpToDressByID", {80510250, false});
  EXPECT_TRUE(reads("This look isn't in the list."));

  forget();
  screen->call("jumpToDressByID", {80520011, true});
  step(2);
  // Must be an assertion that stops the test, since the next line reads the second message.
  ASSERT_EQ(sent("MESSAGE_CASTLE_SKIN_CHANGE").size(), 2u);
  EXPECT_EQ(sent("MESSAGE_CASTLE_SKIN_CHANGE")[1]["skinID"], 80520011);
  tap("Button_close");
  step(0.5);
  EXPECT_EQ(sent("MESSAGE_CASTLE_SKIN_CHANGE").back()["isEnd"], true);
}

TEST_F(OlderDressTest, ADressFliesIntoTheCart) {
  open("oldCastle");
  step(1);
  const int before = inCart();
  Node& card = beside("980", "Image_cart");
  tap(card);
  // The cart counts the look at the tap, while the number on the screen is read only after the
  // flight. A second tap on the same card takes the look out again.
  EXPECT_EQ(inCart(), before + 1);
  step(1);
  EXPECT_EQ(text("Text_green"), std::to_string(before + 1));
  tap(card);
  EXPECT_EQ(inCart(), before);
}

TEST_F(OlderDressTest, TheStripStepsToWhatIsTappedBesideItsMiddle) {
  Handle<View> view = open("castleChangeFloor");
  auto strip = view.as<castleChangeFloor>();
  int told = 0;
  strip->setHandle([&](castleChangeFloor&) { ++told; });
  step(1);
  const int index = strip->curI();
  for (int steps : {1, 2}) {
    // The same point is tapped in both rounds. Each tap moves the strip by one card, which brings
    // the next card under that point.
    tapAt({460, 1136 / 2.0 + 60});
    step(2);
    EXPECT_EQ(strip->curI(), index + steps);
  }
  EXPECT_EQ(told, 1) << "the first choice after a fill is none of the player's";
}

TEST_F(OlderDressTest, AShorterTabFollowsAScrolledOne) {
  open("newCastle");
  step(1);
  // Scrolls the first tab far to the side. If the shorter tab kept that offset, its cards would
  // lie out of sight.
  drag(node("ScrollView_castle"), {-600, 0});
  step(1);
  tap("Frames");
  step(0.5);
  EXPECT_TRUE(reads("Cat Frame"));
}
