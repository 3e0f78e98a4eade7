// The shop of the alliance competition. It takes the competition's coins, and its goods change
// every week.
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/game/wars/allianceCompetition/shopSingle.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"

// The constructor fills the shop once, and `tabMain` then keeps the countdown running and redraws
// the goods when a message reports a change. Both go through `refreshShopView`, which reads goods,
// purchase counts and coins afresh from the competition's module.
class allianceCompetitionShopView : public basePanel {
 public:
  void ctor(const Args& params) override;
  Tab tabMain() override;

 private:
  void refreshShopView();
  void layOut();
  Tab timeClock();

  // Shared with the list's layout, which reads its rows from here. Null until the first
  // `refreshShopView`, which uses that to tell whether the list has been built.
  Ref<eventTable> goods_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_items"};
  Child<Node> template_{this, "Panel_shop_single"};
  Child<Text> time_{this, "Text_refresh_time"};
};

VIEW_CLASS(allianceCompetitionShopView);
VIEW_SAMPLE(allianceCompetitionShopView, [] { return Args{}; });

namespace {

// A cell is 10 narrower than the node in it; with the horizontal spacing of 10, columns start 315
// apart, the node's full width.
constexpr Size kCell{305, 163}, kNode{315, 163};
constexpr CellPadding kPadding{.left = 6, .right = 6, .top = 8};
constexpr Size kSpacing{10, 0};
constexpr double kCoinGap = 4;
constexpr int kMonday = 1;

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

}  // namespace

void allianceCompetitionShopView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("showdown_tips_023"));
  time_->setMarkup(true);
  template_->setVisible(false);
  refreshShopView();
}

void allianceCompetitionShopView::refreshShopView() {
  const Table rows =
      allianceCompetitionRead::getShopList(league().getKingdomStage(), league().getShopTerm());
  // The shop list doesn't bring the player's purchases, so each row gets its `buyCount` here,
  // before the rows are handed to the list that draws them.
  for (const Value& row : rows.values())
    row.table().set("buyCount", league().getBuyCountByID(row["itemID"].integer()));
  // Later calls only swap the rows. Building the layout again would also run `jumpToTop`, and the
  // player would lose their place in the list after a purchase.
  if (goods_) {
    goods_->replace(rows);
  } else {
    goods_ = make<eventTable>(rows);
    layOut();
  }
  setChildText(node(), "Text_coin_num", thousandsText(league().getCurrencyNum()));
  // Must follow the new coin text, since the centring depends on its width.
  VornDToCenter(&node().at("Node_coin"), kCoinGap, VornDFIsRA());
}

void allianceCompetitionShopView::layOut() {
  VornDCreateLayout(
      list_->inner(),
      {.eTable = goods_,
       .scroll = &*list_,
       .createCell =
           [this](const CellInfo&) {
             // The template is hidden, and so is its clone until it is shown here.
             Ref<Node> cell = template_->clone();
             cell->setVisible(true);
             cell->setTouchEnabled(false);
             createView<shopSingle>(cell);
             return Ref<Node>(VornDConvertToLayoutNode(cell.get(), {0.5, 0.5}, kNode));
           },
       .refreshCell =
           [this](const CellInfo& info) {
             info.cell->as<shopSingle>().initData(info.getData().table(), &*list_);
           },
       .getCellSize = [](const Value&) { return kCell; },
       .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
       .padding = kPadding,
       .spacing = kSpacing});
  list_->jumpToTop();
}

Tab allianceCompetitionShopView::tabMain() {
  return {{"s1",
           [this](Context& c) {
             c.call(timeClock(), "timeClock");
             c.registerMsg("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE",
                           [this](Context&, const Table& change) {
                             // The goods are redrawn on every change, but the reward pops up only
                             // if the message carries a `buyResult` table.
                             refreshShopView();
                             const Value bought = change["buyResult"];
                             if (bought.isTable())
                               VornDPopGainItem(bought["itemId"], bought["itemNum"].num());
                           });
           }},
          {"event", g_t::empty_event}};
}

Tab allianceCompetitionShopView::timeClock() {
  return {{"s1",
           [this](Context& c) {
             // The time left is worked out anew from the clock in each round, so small delays of
             // the timer don't add up. When the next Monday is reached, the following round counts
             // towards the one after it.
             const double now = serviceFunctions::systemTime();
             const double left = *serviceFunctions::getNextWeekDayUTC(kMonday, now) - now;
             time_->setText(
                 i18n_html("common_text_439", Table{{"time", VornDConvertSecondToString(left)}},
                           Table{{"time", inColor("#5BFF28")}, {"__default", inColor("#FFFFFF")}}));
             // One round is s1, a delay of a second, then s3, which starts s1 again.
             c.call(g_t::delay(1), "s2");
           }},
          {"s3", [](Context& c) { c.thenStart("s1"); }}};
}
