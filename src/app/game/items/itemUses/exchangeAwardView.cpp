// Trades an item for other items.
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
#include "app/game/items/itemUses/itemTip.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/exchangeDataModuleAPI.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kRowHeight = 115, kButtonWidth = 80;
constexpr double kMostTimes = 9999;  // the limit for trades that cost nothing
constexpr Color kMissing{255, 0, 0}, kWhite{255, 255, 255}, kGray{200, 200, 200};

// Opens the view for items with the exchange effect. Only the item id is passed on, and the amount
// is read again in initData().
const FeatureEntry<ItemScreen> exchange(
    {.open = [](ItemId itemId, double, const Table&) { openPanel("exchangeAwardView", {itemId}); },
     .effect = gItemEffectDef::EXCHANGE});

}  // namespace

// initData() makes one row for each trade of the item. A tap on a row's button goes to ask(),
// whose dialog calls trade() with the chosen number of times. The answer comes back as a message,
// which closes the loading sign and redraws all rows. They share exchangeCount_, the held amount
// that each cost is compared with.
class exchangeAwardView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3812"));
    template_ = &node().at("Panel_single");
    // The Ref in template_ keeps the node after it has left the layout. The rows are clones of it.
    template_->removeFromParent();
  }

  void onMessageListener() override {
    // Answers the request sent by trade(). The counts are redrawn even if the reply has no table
    // of gained items, and only the pop-up is left out.
    VornDAddMessage(this, "MESSAGE_ITEM_EXCHANGE_REFRESH", [this](const Table& reply) {
      VornDCloseLoading(this);
      showCounts();
      const Value gained = reply["result"];
      if (gained.isTable()) VornDPopGainItem(gained["id"], gained["count"].num());
    });
    // The held amount can also change without a trade from this view, so the rows follow the
    // backpack too.
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    [this](const Table&) { showCounts(); });
  }

  void initData(const Args& data) override {
    itemID_ = data[0];
    exchangeCount_ = module<backpackCtrl>().getItemCount(itemID_);
    const Table entries = module<exchangeDataModuleAPI>().getExchangeList(itemID_);
    // Set before the rows are added, because their places are counted from the top of this area.
    list_->setInnerSize({list_->width(), kRowHeight * entries.size()});
    for (const Value& entry : entries.values()) {
      // Only the first item on each side of a trade is used.
      singleArray_.push_back({list_->inner().add(template_->clone()), entry["useItem"][1],
                              entry["result"][1], entry["exchangeID"]});
      const Row& row = singleArray_.back();
      // The new row is already counted in size(). In an inner area 460 high, the first row is at
      // 460 - 115 = 345 and the fourth at 0.
      row.node->setPosition(list_->width() / 2,
                            list_->innerSize().height - kRowHeight * double(singleArray_.size()));
      getSingle(row);
      showSingle(row);
    }
  }

 private:
  struct Row {
    Node* node;
    Value fromInfo, toInfo;  // {id, count}
    Value exchangeID;
    // Holding exactly the cost is enough.
    bool isCanExchange(double held) const { return held >= fromInfo["count"].num(); }
  };

  // Prepares the row's items and its button for touches.
  void getSingle(const Row& row) {
    for (auto [name, item] : {std::pair("Button_from", row.fromInfo), {"Button_to", row.toInfo}}) {
      Node& button = row.node->at(name);
      VornDShowNumForItem(button.at("Image_border_frm"))
          ->call("initWithData", {Table{{"iid", item["id"]}}});
      // The tip shows while the finger is down. Moving doesn't change it, and any phase other than
      // Began and Moved hides it.
      button.onTouch([this, id = item["id"], beside = row.node](const Touch& touch) {
        if (touch.phase == TouchPhase::Moved) return;
        if (touch.phase != TouchPhase::Began) return tip_.hide();
        VornDPlaySound();
        tip_.show(*this, *beside, id);
      });
    }
    Button& button = row.node->at<Button>("Button_exchange");
    button.setTitle(i18n("common_text_1889"));
    // The row is captured as a copy, because references into singleArray_ break when the vector
    // grows.
    bindCellTap(button, [this, row] { ask(row); });
  }

  void showSingle(const Row& row) {
    setBtnFrom(row);
    setBtnTo(row);
    setBtnExchange(row);
  }

  static void showItem(Node& button, ItemId itemId) {
    button.at("Image_item_bg").showFrame(publicRead::getBg(itemId));
    button.at("Image_item").showFrame(publicRead::getIcon(itemId));
  }

  void setBtnFrom(const Row& row) {
    showItem(row.node->at("Button_from"), row.fromInfo["id"]);
    Node& counts = row.node->at("FNoChange_Node_cur");
    // The held amount and the cost are separate labels, so only the held amount turns red when it
    // is too small.
    Text& have = counts.at<Text>("Text_cur_count");
    have.setText(thousandsText(exchangeCount_));
    have.setTextColor(row.isCanExchange(exchangeCount_) ? kWhite : kMissing);
    Text& need = counts.at<Text>("Text_count");
    need.setDirectionMark(TextDirectionMark::None);
    need.setText("/" + thousandsText(row.fromInfo["count"].num()));
    // Measured after both texts are set, since the length depends on them. For a length of 40 this
    // gives 42, and 42 / 2 + 5 = 26 goes to VornDFPosX().
    const double length = VornDToCenter(&counts, 3).length + 2;
    counts.setX(VornDFPosX(length / 2 + 5, kButtonWidth));
  }

  void setBtnTo(const Row& row) {
    Node& button = row.node->at("Button_to");
    showItem(button, row.toInfo["id"]);
    setChildText(button, "Text_count", thousandsText(row.toInfo["count"].num()));
  }

  // Makes the button grey if the player can't trade. It can still be tapped, and then tells what is
  // missing.
  void setBtnExchange(const Row& row) {
    const bool can = row.isCanExchange(exchangeCount_);
    Button& button = row.node->at<Button>("Button_exchange");
    button.setBright(can);
    button.setTitleColor(can ? kWhite : kGray);
  }

  // ---- trading

  void ask(const Row& row) {
    // This test is what stops a trade from a grey button. It uses the amount held at the time of
    // the tap, not the one from when the row was made.
    if (!row.isCanExchange(exchangeCount_)) {
      VornDShowMsgTip(
          i18n("common_text_1806", {{"item", publicRead::getName(row.fromInfo["id"])}}));
      return;
    }
    const double cost = row.fromInfo["count"].num();
    // Only whole trades count: holding 17 at a cost of 5 allows 3. A cost of 0 must not reach the
    // division and gets the fixed limit.
    const double most = cost > 0 ? std::floor(exchangeCount_ / cost) : kMostTimes;
    Handle<basePanel> dialog = VornDCreatePanel("shopSingleBuy");
    showTitle(*dialog, i18n("common_text_1889"));
    dialog->call("initExchangeData", {row.toInfo["id"], row.fromInfo["id"], cost, most});
    // The exchange id is copied into the handler, as ask() has long returned when the player
    // confirms. The first argument is the number of times.
    dialog->call("setExchangeHandler", {Function(own([this, id = row.exchangeID](const Args& args) {
                   trade(id, args[0].num());
                   return Value();
                 }))});
    dialog->show();
  }

  void trade(const Value& id, double times) {
    // Shown before the request goes out, so that the refresh message has a loading sign to close.
    VornDCreatrNewLoading(this);
    module<exchangeDataModuleAPI>().exchange(id, times);
  }

  // Reads the amount once and redraws every row, because one trade can change what the player can
  // afford in the others.
  void showCounts() {
    exchangeCount_ = module<backpackCtrl>().getItemCount(itemID_);
    for (const Row& row : singleArray_) showSingle(row);
  }

  Value itemID_;
  double exchangeCount_ = 0;
  std::vector<Row> singleArray_;
  Ref<Node> template_;
  // One tip serves all rows, so at most one is open through it.
  ItemTip tip_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_exchange"};
};

VIEW_CLASS(exchangeAwardView);
VIEW_SAMPLE(exchangeAwardView, [] { return Args{802641}; });
