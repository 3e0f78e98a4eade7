// What a screen promises or charges is what the player then gets or pays.
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"
#include "clientTest.h"
#include "engine/text/text.h"

namespace {

constexpr int kTreeWater = 301301, kMedal = 811004, kQuarterHour = 200103, kArenaCoin = 1016;

// Adds up the counts of all kinds in the army's troops, so a gain shows whichever kind of soldier
// it goes to.
double soldiers() {
  double all = 0;
  for (const Table::Entry& kind : records("army")["troops"].table()) all += kind.value.num();
  return all;
}
// The id is a template parameter, not an argument, so that each instance is a plain function
// without parameters and its address fits the `owned` column of the cases below.
template <int id>
double goods() {
  return playerGoods::count(id);
}

// Walks the shop's items in their order and returns the first price in this currency, written with
// thousands separators as the label shows it. The result is empty if nothing is sold for the
// currency; the test below then reads the price from the label instead.
std::string merchantsPrice(int currency) {
  for (const Value& id : module<smugglerCtrl>().getShopItemArray().values())
    if (const Table goods = merchanteRead::getItemInfo(id); goods["pricetype"] == currency)
      return thousandsText(goods["price"]);
  return {};
}

// The first number of a text: 1051 of "Revives 1,051: 400, plus 5% of the fallen."
double firstNumber(const std::string& text) {
  std::string number;
  for (char c : text) {
    if (c >= '0' && c <= '9') {
      // Commas are skipped, so "1,051" yields 1051. Another character after the first digit ends
      // the number: "1.5" would yield 1. A text without digits gives -1, which no absolute
      // difference of amounts can equal.
      number += c;
    } else if (!number.empty() && c != ',') {
      break;
    }
  }
  return number.empty() ? -1 : std::stod(number);
}

}  // namespace

using ShownNumbersTest = ClientTest;

TEST_F(ShownNumbersTest, ShownPricesAndRewardsAreTheOnesPaidAndReceived) {
  const struct {
    const char* screen;
    std::vector<const char*> before;  // what the player taps before reading the number
    const char* label;
    std::vector<const char*> taps;
    // It is called before and after the taps, so it must read the current amount each time.
    double (*owned)();
  } cases[] = {
      {"resurgenceTreeView", {}, "Text_notice", {"Button_add"}, &soldiers},
      {"resurgenceTreeView", {}, "Text_count", {"Button_add"}, &goods<kTreeWater>},
      {"resurgenceTreeView", {}, "Text_allNotice", {"Button_addAll"}, &soldiers},
      {"resurgenceTreeView", {}, "Text_allCount", {"Button_addAll"}, &goods<kTreeWater>},
      {"lifeSpringsLogView", {}, "Text_count", {"Button_Receive"}, &goods<kMedal>},
      {"merchanteView", {}, "Text_num", {"Button_buy", "Button_buy"}, &goods<kQuarterHour>},
      {"hospitalView",
       {"Slider_count"},
       "textGold",
       {"btnHealNow", "Button_yes"},
       &goods<gIDDef::GOLD>},
      {"soldiersCampView",
       // One soldier fewer doesn't always change the price, so the test takes away three.
       {"Button_sub", "Button_sub", "Button_sub"},
       "Text_goldNow",
       {"Button_trainNow", "Button_yes"},
       &goods<gIDDef::GOLD>},
      {"soldiersCampView/training",
       {},
       "Text_speedUpGold",
       {"Button_speedUp", "Button_yes"},
       &goods<gIDDef::GOLD>},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.screen) + " " + c.label);
    begin();
    open(c.screen);
    step(0.5);
    const std::string first = text(c.label);
    for (const char* change : c.before) tap(change);
    step(0.5);
    const std::string told = text(c.label);
    // A case with preparing taps must have changed the label, and one without must not have.
    // Otherwise a slider that does nothing would go unnoticed, since the old price might still be
    // charged correctly.
    EXPECT_EQ(told == first, c.before.empty());
    const double owned = c.owned();
    for (const char* button : c.taps) tap(button);
    step(1);
    // Rewards raise the amount and prices lower it. The absolute difference serves both, so the
    // cases needn't say which they are.
    EXPECT_EQ(std::abs(c.owned() - owned), firstNumber(told)) << told;
  }
}

TEST_F(ShownNumbersTest, APriceReadsAsTooHighOnlyWhenItIs) {
  const struct {
    const char *screen, *label;
    int currency;
    // The two merchanteView prices come from the shop's state and are read while this table is
    // built, before the loop first calls begin().
    std::string price = {};  // by default the first price on the screen
  } cases[] = {{"merchanteView", "Text_nowPrice_0", gIDDef::GOLD, merchantsPrice(gIDDef::GOLD)},
               {"merchanteView", "Text_nowPrice_0", gIDDef::FOOD, merchantsPrice(gIDDef::FOOD)},
               {"merchanteItemBuyPopBox", "Text_btnText", gIDDef::GOLD},
               {"arenaShopView", "Text_price", kArenaCoin}};
  for (const auto& c : cases) {
    begin();
    open(c.screen);
    step(0.5);
    const std::string price = c.price.empty() ? text(c.label) : c.price;
    // Tries the exact price and one less, the two sides of the limit at which the color must
    // change.
    for (int missing : {0, 1}) {
      begin();
      // Gains the difference to the wanted amount, which is negative if the player holds more.
      // With a price of 500, 120 in hand and 1 missing, the gain is 379 and the player ends up
      // with 499.
      playerGoods::gain(c.currency, firstNumber(price) - missing - playerGoods::count(c.currency));
      open(c.screen);
      step(0.5);
      // Finds the label by the price that it shows, since a shop can have the same label name in
      // several rows.
      const Text& label = static_cast<Text&>(beside(price, c.label));
      EXPECT_EQ(text(label), price);
      EXPECT_EQ(label.textColor() == kGoldShort, missing > 0) << c.screen << " " << price;
    }
  }
}

TEST_F(ShownNumbersTest, ACountStandsBesideItsName) {
  open("dispatchArmyDetailInfo", {1200, 34567});
  for (auto [name, number] : {std::pair{"Soldiers", "1,200"}, {"Power", "34,567"}})
    EXPECT_EQ(text(beside(name, "Text_value")), number);
  open("reinforcementsView");
  step(0.5);
  EXPECT_EQ(text("Text_count"), "Soldiers: 16,000");
  // A position of 0 means that the text begins with the word, not merely that it contains it.
  EXPECT_EQ(text("Text_power").find("Power: "), 0u);
  EXPECT_GT(firstNumber(text("Text_power")), 16000);
}

// Numbers within a text run from left to right in every language, so two labels side by side must
// do so, too.
TEST_F(ShownNumbersTest, TheOwnedAmountStandsBeforeTheAmountThatResearchNeeds) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("collegeDetailsSingle/resource");
    step(0.5);
    // The right edge of the owned amount must meet the left edge of the needed one within 2 units.
    // This holds for Arabic as well, where mirroring the row would swap the two labels.
    const Rect held = node("Text_des").worldBox();
    EXPECT_NEAR(held.x + held.width, node("Text_needValueOrigin").worldBox().x, 2) << language;
  }
}
