// The goods that an order brings are shown to the player once, by the screen that sent the order.
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "clientTest.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

namespace {

// One order to test: the screen, the buttons to tap on it in turn, and in `shown` the screen that
// must present the goods. `prepare` runs before any screen opens, for orders that need something
// in the player's records first.
struct Order {
  const char* screen;
  std::vector<const char*> taps;
  const char* shown = "animationMailGainItems";
  void (*prepare)() = [] {};
  const char* below = nullptr;  // the screen from which this one was opened
  Args data = {};
};

const Order kOrders[] = {
    {"allianceGiftView", {"Button_openHonor"}},
    {"allianceGiftView", {"Button_claim"}},
    {"allianceGiftView", {"Button_claimAll"}, "commonOpenGiftView"},
    {"faceTreasureView",
     {"Button_box"},
     "commonOpenGiftView",
     [] {
       records("friendChest").merge({{"cur", 200}, {"waitsUntil", 0}});
     }},
    {"dailyAwardBoxDetail", {"btn_ok"}, "commonRewardGet", [] {}, "questView"},
    {"dailyLoginView", {"Claim"}},
    {"lifeSpringsLogView", {"Button_Receive"}},
    {"allianceCompetitionShopView", {"Button_buy", "Button_Buy"}},
    {"allianceTaskMainView", {"Button_claim"}},
    {"allianceTaskMainView", {"btnRewar", "Button_yes"}},
    {"arenaRankRewardView", {"Button_config"}},
    {"arenaStageRankRewardView", {"Button_receive"}},
    {"allianceBuildView", {"Button_Claim"}},
    {"dailyAwardTreasureDetail", {"btn_gold", "Confirm"}},
    {"exchangeAwardView",
     {"Button_exchange", "Button_Buy"},
     "animationMailGainItems",
     [] { playerGoods::gain(802641, 100); }},
    {"itemSingleUse",
     {"Button_use"},
     "commonOpenGiftView",
     [] {},
     "bagView",
     {Table{{"id", 700102}, {"count", 1}}}},
};

}  // namespace

using BroughtGoodsTest = ClientTest;

// Combines every order with six fates of its request. The goods must be shown once if the order
// was carried out and the player is still there, and not at all otherwise.
TEST_F(BroughtGoodsTest, ShowOnceWhileTheScreenIsOpen) {
  enum Deed { stays, leaves, tapsTwice };
  const struct {
    const char* name;
    ReplyWay way;
    Deed does = stays;
  } cases[] = {{"answered while it is open", {}},
               {"tapped twice", {.seconds = 1}, tapsTwice},
               {"answered after the player has left", {.seconds = 1}, leaves},
               {"refused", {.refusal = gErrDef::Err_CONDITION_NOT_REACH}},
               {"the answer got lost", {.isAnswerLost = true}},
               {"the order got lost", {.isLost = true}}};
  for (const Order& order : kOrders)
    for (const auto& c : cases) {
      SCOPED_TRACE(std::string(order.screen) + " " + order.taps[0] + ": " + c.name);
      begin();
      order.prepare();
      if (order.below) open(order.below);
      // Only an order with data of its own passes it on to the screen.
      order.data.empty() ? open(order.screen) : open(order.screen, order.data);
      step(1);
      forget();
      replies(c.way);
      for (const char* button : order.taps) {
        tap(button);
        // Repeats the tap at the same point without looking for the button again. No time passes
        // between the two, and the answer takes a second, so the second tap comes while the first
        // order is still open.
        if (c.does == tapsTwice) tapAt(*lastTap());
        step(0.2);
      }
      // The taps have taken 0.2 seconds each, 0.4 at most, so the one-second answer arrives after
      // the panels are gone.
      if (c.does == leaves) VornDRemoveAllPanelFromManager();
      if (c.way.isLost || c.way.isAnswerLost) {  // waits until the request ends, in a single frame
        const InGame playing(*this);
        clock_.step(30);
        Stage::get().frame(30);
      }
      // Long enough for the answers that are delayed by a second.
      step(2);
      // A lost answer still counts as done, since the order itself arrived: the goods must appear
      // although the first answer never came. Only a lost or a refused order brings nothing.
      const bool isDone = !c.way.isLost && c.way.refusal.empty();
      // The size is compared with a bool, thus with 1 or 0, so goods that are shown twice fail as
      // well.
      EXPECT_EQ(opened(order.shown).size(), isDone && c.does != leaves);
      // The player is told of a missing answer only if the order was lost, not if just the answer
      // was.
      EXPECT_EQ(reads("No answer came"), c.way.isLost);
    }
}
