// Trades an item for others.
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/wholeDefine.h"
#include "app/game/itemUses/itemTip.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kRowHeight = 115, kButtonWidth = 80;
constexpr double kMostTimes = 9999;  // of what costs nothing
constexpr Color kMissing{255, 0, 0}, kWhite{255, 255, 255}, kGray{200, 200, 200};

// Registers this screen for items with the EXCHANGE effect. The item's id is the one argument,
// which initData reads as data[0].
const FeatureEntry<ItemScreen> exchange({.open =
                                             [](const Value& itemId, double, const Table&) {
                                               openPanel("exchangeAwardView", {itemId});
                                             },
                                         .effect = gItemEffectDef::EXCHANGE});

}  // namespace

// initData builds one row for each possible trade. A tap goes through ask to the purchase dialog,
// whose handler sends the trade, and the refresh message ends in traded, which updates the stock
// and all rows.
class exchangeAwardView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3812"));
    // The reference is taken before the node leaves the layout; it keeps the template alive for
    // cloning.
    template_ = &node().at("Panel_single");
    template_->removeFromParent();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_EXCHANGE_REFRESH", [this](const Table& m) { traded(m); });
  }

  void initData(const Args& data) override {
    itemID_ = data[0];
    stock_ = module<backpackCtrl>().getItemCount(itemID_);
    const Table entries = module<exchangeDataModuleAPI>().getExchangeList(itemID_);
    list_->setInnerSize({list_->width(), kRowHeight * entries.size()});
    for (const Value& entry : entries.values()) {
      // Tables count from 1, so this takes the first cost and the first result of the entry.
      rows_.push_back({list_->inner().add(template_->clone()), entry["useItem"][1],
                       entry["result"][1], entry["exchangeID"]});
      // Valid until the next push_back, which may move the rows. Callbacks that outlive this loop
      // must therefore copy what they need.
      const Row& row = rows_.back();
      // Rows hang from the top of the content. With three rows and a content height of 345, they
      // stand at 230, 115 and 0.
      row.node->setPosition(list_->width() / 2,
                            list_->innerSize().height - kRowHeight * double(rows_.size()));
      make(row);
      fill(row);
    }
  }

 private:
  struct Row {
    Node* node;
    Value from, to;  // {id, count}
    Value exchangeID;
    // A stock equal to the cost is enough for one trade.
    bool isPayable(double stock) const { return stock >= from["count"].num(); }
  };

  // Does the part that is needed once per row: the item's number display, the callbacks and the
  // button's title. What depends on the stock belongs in fill, which runs again after a trade.
  void make(const Row& row) {
    for (auto [name, item] : {std::pair("Button_from", row.from), {"Button_to", row.to}}) {
      Node& button = row.node->at(name);
      VornDShowNumForItem(button.at("Image_border_frm"))
          ->call("initWithData", {Table{{"iid", item["id"]}}});
      button.onTouch([this, id = item["id"], beside = row.node](const Touch& touch) {
        // The tip appears when the finger goes down and disappears when the touch ends or is
        // cancelled. Movement in between changes nothing.
        if (touch.phase == TouchPhase::Moved) return;
        if (touch.phase != TouchPhase::Began) return tip_.hide();
        VornDPlaySound();
        tip_.show(*this, *beside, id);
      });
    }
    Button& button = row.node->at<Button>("Button_exchange");
    button.setTitle(i18n("common_text_1889"));
    // Captures a copy of the row, not a reference into rows_.
    bindCellTap(button, [this, row] { ask(row); });
  }

  void fill(const Row& row) {
    for (auto [name, item] : {std::pair("Button_from", row.from), {"Button_to", row.to}}) {
      row.node->at(name).at("Image_item_bg").showFrame(publicRead::getBg(item["id"]));
      row.node->at(name).at("Image_item").showFrame(publicRead::getIcon(item["id"]));
    }
    const bool isPayable = row.isPayable(stock_);
    Node& counts = row.node->at("FNoChange_Node_cur");
    Text& have = counts.at<Text>("Text_cur_count");
    have.setText(thousandsText(stock_));
    have.setTextColor(isPayable ? kWhite : kMissing);
    Text& need = counts.at<Text>("Text_count");
    need.setDirectionMark(TextDirectionMark::None);
    need.setText("/" + thousandsText(row.from["count"].num()));
    // Measured after both texts are set, since the position depends on their length. A measured
    // length of 58 becomes 60, so 35 is passed on as the position.
    const double length = VornDToCenter(&counts, 3).length + 2;
    counts.setX(VornDFPosX(length / 2 + 5, kButtonWidth));
    setChildText(row.node->at("Button_to"), "Text_count", thousandsText(row.to["count"].num()));
    Button& button = row.node->at<Button>("Button_exchange");
    // The button is dimmed but still takes taps, so that ask can tell the player which item is
    // lacking.
    button.setBright(isPayable);
    button.setTitleColor(isPayable ? kWhite : kGray);
  }

  // ---- trading

  void ask(const Row& row) {
    if (!row.isPayable(stock_)) {
      VornDShowMsgTip(i18n("common_text_1806", {{"item", publicRead::getName(row.from["id"])}}));
      return;
    }
    const double cost = row.from["count"].num();
    // Rounds down to whole trades: 25 in stock at a cost of 10 allows 2. A cost of 0 would divide
    // by zero, so a fixed limit applies.
    const double most = cost > 0 ? std::floor(stock_ / cost) : kMostTimes;
    Handle<basePanel> dialog = VornDCreatePanel("shopSingleBuy");
    dialog->call("initExchangeData", {row.to["id"], row.from["id"], cost, most, 1, Table()});
    // The dialog passes the chosen number of trades as its first argument. The loading display
    // opened here stays until traded closes it.
    dialog->call("setExchangeHandler", {Function(own([this, id = row.exchangeID](const Args& args) {
                   VornDCreatrNewLoading(this);
                   module<exchangeDataModuleAPI>().exchange(id, args[0].num());
                   return Value();
                 }))});
    dialog->show();
  }

  // The loading display is closed first, whatever the result was, so that a failed trade doesn't
  // leave it open.
  void traded(const Table& m) {
    VornDCloseLoading(this);
    // The new stock must be read before fill, which compares it with the costs. All rows are
    // refreshed because they are paid from the same item.
    stock_ = module<backpackCtrl>().getItemCount(itemID_);
    for (const Row& row : rows_) fill(row);
    // The gain is shown for a trade that succeeded and reports a result.
    if (m["err"] == gErrDef::Err_None && m["result"].isTable())
      VornDPopGainItem(m["result"]["id"], m["result"]["count"].num());
  }

  Value itemID_;
  double stock_ = 0;
  std::vector<Row> rows_;
  Ref<Node> template_;
  ItemTip tip_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_exchange"};
};

VIEW_CLASS(exchangeAwardView);
VIEW_SAMPLE(exchangeAwardView, [] { return Args{802641}; });
