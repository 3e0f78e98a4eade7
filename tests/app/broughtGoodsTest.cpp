// The goods that an order brings are shown to the player once, even if another screen is open when
// they arrive.
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "clientTest.h"
#include "engine/scene/secondTap.h"

namespace {

struct Order {
  const char* screen;
  std::vector<const char*> taps;
  const char* shown = "animationMailGainItems";
  void (*prepare)() = [] {};
  int pack = 0;  // the item that the screen opens with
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
    {"dailyAwardBoxDetail", {"btn_ok"}, "commonRewardGet"},
    {"dailyLoginView", {"Claim"}},
    {"lifeSpringsLogView", {"Button_Receive"}},
    {"allianceCompetitionShopView", {"Button_buy", "Button_Buy"}},
    {"allianceTaskMainView", {"Button_claim"}},
    {"allianceTaskMainView", {"btnRewar", "Button_yes"}},
    {"arenaRankRewardView", {"Button_config"}},
    {"arenaStageRankRewardView", {"Button_receive"}},
    {"allianceTerritoryNode", {"Button_Claim"}},
    {"dailyAwardTreasureDetail", {"btn_gold", "Confirm"}},
    {"exchangeAwardView",
     {"Button_exchange", "Button_Buy"},
     "animationMailGainItems",
     [] { playerGoods::gain(802641, 100); }},
    {"itemSingleUse", {"Button_use"}, "commonOpenGiftView", [] {}, 700102},
};

}  // namespace

using BroughtGoodsTest = ClientTest;

TEST_F(BroughtGoodsTest, ShowOnceWhereverThePlayerIsAndAlsoWhenOnlyTheAnswerGotLost) {
  enum Deed { stays, leaves, tapsTwice };
  const struct {
    const char* name;
    ReplyWay way;
    double seconds = 5;
    Deed does = stays;
  } cases[] = {{"answered while it is open", {}},
               {"tapped twice", {.seconds = 2}, 5, tapsTwice},
               {"answered after he has left", {.seconds = 2}, 5, leaves},
               {"refused", {.refusal = gErrDef::Err_CONDITION_NOT_REACH}},
               {"the answer got lost", {.isAnswerLost = true}, 31, leaves},
               {"the order got lost", {.isLost = true}, 31, leaves}};
  for (const Order& order : kOrders)
    for (const auto& c : cases) {
      SCOPED_TRACE(std::string(order.screen) + " " + order.taps[0] + ": " + c.name);
      begin();
      order.prepare();
      order.pack ? open(order.screen, {Table{{"id", order.pack}, {"count", 1}}})
                 : open(order.screen);
      step(1);
      forget();
      replies(c.way);
      for (const char* button : order.taps) {
        tap(button);
        if (c.does == tapsTwice) tapAt(*lastTap());
        step(0.2);
      }
      if (c.does == leaves) VornDRemoveAllPanelFromManager();
      step(c.seconds);
      const bool isDone = !c.way.isLost && c.way.refusal.empty();
      EXPECT_EQ(opened(order.shown).size(), isDone);
      EXPECT_EQ(reads("No answer came"), c.way.isLost);
    }
}
