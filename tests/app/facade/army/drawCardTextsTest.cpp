/*
 * Checks texts about draws, and the countdown to the new year, against exact strings and numbers.
 * Each expected text includes its markup, so a changed colour or tag fails a test just as a
 * changed word does. The results depend on the bag, the edition and the clock, so each test sets
 * these before it asks for a text.
 */
#include "app/facade/army/drawCardTexts.h"
#include "app/realm/shared/goods.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackCtrl.h"
#include "clientTest.h"
#include "engine/system/clock.h"

namespace {

class DrawCardTexts : public ClientTest {
 protected:
  static std::string font(const std::string& color, const std::string& text) {
    return "<font color=\"" + color + "\" >" + text + "</font>";
  }
};

}  // namespace

TEST_F(DrawCardTexts, TellWhatIsLeft) {
  EXPECT_EQ(VornDGetDrawCardFreeTimeText(2, 5),
            "Free today: <font color=\"#36e500\" size=\"20\" >2</font>/5");
  backpackCtrl& bag = module<backpackCtrl>();
  const Value ticket = heroRead::getDrawCost(3)[1]["id"];
  // Gaining the negative of the present count brings the bag to 0, whatever it held before.
  playerGoods::gain(ticket, -bag.getItemCount(ticket));
  EXPECT_EQ(VornDGetDrawCardItemCountOwnText(3),
            font("#afafaf", "Royal Invitation: " + font("#ff0000", "0")));
  playerGoods::gain(ticket, 1);
  EXPECT_EQ(VornDGetDrawCardItemCountOwnText(3),
            font("#afafaf", "Royal Invitation: " + font("#ffba00", "1")));
  EXPECT_EQ(VornDGetDrawCardTimesText(3, 1), "Invite");
  EXPECT_EQ(VornDGetDrawCardTimesText(2, 10, true), "Draw 10 again");
  // The edition has to change before the call: the same arguments now give other colours, and the
  // slash comes as an entity.
  begin({.edition = "zym"});
  EXPECT_EQ(VornDGetDrawCardFreeTimeText(2, 5),
            font("#c3af89", "Free today: " + font("#00ff0c", "2") + "&#047;5"));
}

TEST_F(DrawCardTexts, CountDownToTheNewYear) {
  clock_.setTime(timeOfDate({.year = 2020, .month = 12, .day = 31}));
  // The clock stands at the start of the last day, so 24 * 3600 = 86400 seconds are left.
  EXPECT_EQ(VornDGetRemainTimeToNewYear2021(), 86400);
  VornDGetRemainTimeToNewYear2021Debug();
  EXPECT_EQ(VornDGetRemainTimeToNewYear2021(), 20);
}
