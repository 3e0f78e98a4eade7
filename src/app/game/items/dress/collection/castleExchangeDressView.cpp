// The items that give a look, for a time or for ever. The player can use the items in the bag, buy
// those on sale, and see where to get the others.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/items/commonItemTips.h"
#include "app/game/items/dress/dressOffer.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/dress/skinCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kDay = 86400;
constexpr double kPitch = 170, kHeight = 220, kMiddle = 110, kLeastWidth = 540;
constexpr double kTipPause = 1, kTipQuicker = 0.3, kLeastTipPause = 0.1;
constexpr double kTipAbove = 170, kTipLeft = 10, kTipRight = 350;
constexpr double kPriceY = 30, kSalePriceY = 40;
constexpr double kPictureScale = 0.7, kPictureWidth = 138;

double owned(ItemId itemId) {
  return module<backpackCtrl>().getBackpack(gBackpackDef::PROPS).getItemCount(itemId);
}

}  // namespace

class castleExchangeDressView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_1889"));
    VornDAutoScaleButtonText(use_.get(), 140);
    bindClick(*use_, [this] { askToActivateDress(selected_); });
    bindClick(*buy_, [this] { askToBuyDress(dress(), true); });
    bindClick(*source_, [this] { openPanel("castleSourceView", {skin_, selected_}); });
    cell_ = &node().at("Panel_cell");
    cell_->removeFromParent();
    tip_ = createView<commonItemTips>();
    tip_.node()->setVisible(false);
    node().addChild(tip_.node(), 10);
    showButtons();
    VorndCreateTimer(this, [this](double) {  // a discount may end
      if (original_->isVisible() && !dressShopltCtrl::inDiscount(entryOf(selected_))) showButtons();
    });
  }

  void onMessageListener() override {
    VornDAddMessages(this,
                     {"MESSAGE_ITEM_CASTLE_CART_CHANGE", "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                      "MESSAGE_ITEM_CASTLE_DRESS_CHANGE"},
                     [this](const Table&) { build(); });
    VornDAddMessage(this, "MESSAGE_UI_SKIN_DRESS_NEW", [this](const Table&) { showNewMarks(); });
  }

  void initData(const Args& data) override {
    skin_ = data[0];
    build();
  }

  void onExitPanel() override { markSeen(first_); }

 private:
  struct Cell {
    Value itemId;
    double lifetime;  // seconds, 0 for ever
    Ref<Node> node = {};
  };

  // ---- the items

  void add(ItemId itemId, double lifetime) {
    if (!itemId.isNothing()) cells_.push_back({itemId, lifetime});
  }

  void listShownItems(const Table& shown, double lifetime) {
    const Value dress = dressltCtrl::getDreesIdByTimeAndId(skin_, lifetime);
    const Value sold = dressShopltCtrl::getitemId(dress);
    bool isOffered = false;
    for (const Value& item : shown.values())
      if (!sold.isNothing() && item.num() == sold.num()) {
        add(sold, lifetime);
        isOffered = true;
      }
    if (dressltCtrl::isForever(dress)) {
      Value item;
      for (int i = 0; i < 2; ++i) {
        item = backpackltCtrl::getDressItemID(dress, item);
        if (item.isNothing()) break;
        if (module<backpackCtrl>().getItemCount(item) >= 1 &&
            (item.num() != sold.num() || !isOffered))
          add(item, lifetime);
      }
    }
    if (!isOffered && !sold.isNothing() && owned(sold) > 0) add(sold, lifetime);
  }

  void listItems(double lifetime) {
    const Value dress = dressltCtrl::getDreesIdByTimeAndId(skin_, lifetime);
    if (!dressltCtrl::isForever(dress)) return add(dressShopltCtrl::getitemId(dress), lifetime);
    const Value item = backpackltCtrl::getDressItemID(dress);
    add(item, lifetime);
    if (!item.isNothing()) add(backpackltCtrl::getDressItemID(dress, item), lifetime);
  }

  void build() {
    stopTip();
    list_->holder().removeAllChildren();
    cells_.clear();
    const Value before = std::exchange(selected_, {});
    const Value times = castleSkinRead::getDressTime(skin_);
    const Table shown = castleSkinRead::getDisplayProps(skin_);
    for (int i = 1; i <= times["timeType"].table().size(); ++i) {
      const double lifetime = times["lifetime"][i].num();
      shown.isEmpty() ? listItems(lifetime) : listShownItems(shown, lifetime);
    }
    Text& none = node().at<Text>("Text_none");
    none.setVisible(cells_.empty() && !times.isNothing());
    none.setText(i18n("king_fight_text_1"));
    VornDMultiLineFitWithoutAutoFit(none, {.width = 500});
    placeCells();
    if (cells_.empty()) return showButtons();
    const Cell& chosen = toChoose(before);
    if (first_ != chosen.itemId) markSeen(std::exchange(first_, chosen.itemId));
    select(chosen);
  }

  // Returns the cell to select: the previous one, or the first.
  const Cell& toChoose(const Value& before) const {
    const auto same =
        std::ranges::find(cells_, before.num(), [](const Cell& cell) { return cell.itemId.num(); });
    return same != cells_.end() ? *same : cells_[0];
  }

  void placeCells() {
    const double count = double(cells_.size()), width = std::max(count * kPitch, kLeastWidth);
    list_->setInnerSize({width, kHeight});
    VornDFIsRA() ? list_->jumpToRight() : list_->jumpToLeft();
    for (int i = 0; i < int(cells_.size()); ++i) {
      const double x = count > 3 ? 85 + i * kPitch : 660 / (count + 1) * (i + 1) - 60;
      Cell& cell = cells_[i];
      cell.node = cell_->clone();
      cell.node->setPosition(VornDFPosXForRight(x, width), kMiddle);
      list_->addChild(cell.node);
      fill(cell);
      cell.node->setSwallowsTouches(false);
      cell.node->onTouch([this, i](const Touch& touch) { touched(cells_[i], touch); });
    }
    showNewMarks();
  }

  void fill(const Cell& cell) {
    Node& node = *cell.node;
    node.setTag(cell.itemId.integer());
    Node& picture = node.at("Sprite_dress");
    picture.showFrame(castleSkinRead::getIcon(skin_));
    // Pictures of other dresses have no margin, so they may need to be smaller to fit.
    const bool isCastle = dressltCtrl::getDressType(skin_) == gDressType::CASTLE;
    picture.setScale(isCastle ? kPictureScale
                              : std::min(kPictureScale, kPictureWidth / picture.width()));
    Text& name = node.at<Text>("Text_name");
    name.setLineHeight(0.8);
    const bool isGift = backpackltCtrl::canGive(cell.itemId);
    name.setText(cell.lifetime > 0 ? i18n("common_text_227", {{"day", cell.lifetime / kDay}})
                 : isGift          ? i18n("ZYM_common_text_4914")
                                   : i18n("common_text_1995"));
    VornDAutoLabelSize(name, 120, 35);
    const double count = owned(cell.itemId);
    Text& amount = node.at<Text>("Text_count");
    amount.setMarkup(true);
    amount.setText(i18n_html("common_text_155", {{"member", thousandsText(count)}, {"total", 1}},
                             {{"member", Table{{"color", count >= 1 ? "#006400" : "#BE1400"}}},
                              {"total", Table{{"color", "#000000"}}},
                              {"__default", Table{{"color", "#000000"}}}}));
  }

  void showNewMarks() {
    for (const Cell& cell : cells_)
      cell.node->at("Sprite_new")
          .setVisible(cell.itemId.num() > 0 && module<skinCtrl>().isNewByItemId(cell.itemId));
  }

  void markSeen(ItemId itemId) {
    if (itemId.num() > 0 && module<skinCtrl>().isNewByItemId(itemId))
      module<skinCtrl>().readSkinRed(Table::list({itemId}));
  }

  // ---- the tip of an item that is pressed

  void touched(const Cell& cell, const Touch& touch) {
    if (touch.phase == TouchPhase::Moved) return;
    stopTip();
    if (touch.phase == TouchPhase::Began) return startTip(cell);
    VornDPlaySound();
    if (touch.phase == TouchPhase::Canceled) return;
    select(cell);
    markSeen(selected_);
  }

  // Shows the item's tip after the finger has rested on the item for `kTipPause` seconds. While the
  // finger stays there, the tip is filled and placed again at shorter and shorter intervals.
  void startTip(const Cell& cell) {
    pause_ = kTipPause;
    rested_ = 0;
    timer_ = VorndCreateTimer(
        this,
        [this, cell](double seconds) {
          rested_ += seconds;
          if (rested_ < pause_) return;
          rested_ = 0;
          pause_ = std::max(kLeastTipPause, pause_ - kTipQuicker);
          showTip(cell);
        },
        true);
  }

  void stopTip() {
    if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
    tip_.node()->setVisible(false);
  }

  void showTip(const Cell& cell) {
    tip_->initData({cell.itemId});
    const Point at = node().toNode(cell.node->toWorldFromAnchor({0, 0}));
    const double width = tip_->getBgWidth();
    const double right = std::min(kTipRight, node().width() - kTipLeft - width);
    tip_.node()->setAnchor(0, 0);
    tip_.node()->setPosition(std::clamp(at.x - width / 2, kTipLeft, right), at.y + kTipAbove);
    tip_.node()->setVisible(true);
  }

  void select(const Cell& chosen) {
    for (const Cell& cell : cells_)
      cell.node->at("Image_select").setVisible(cell.node == chosen.node);
    selected_ = chosen.itemId;
    showButtons();
  }

  // ---- the buttons

  static Value entryOf(ItemId itemId) {
    return dressShopltCtrl::getShopId(module<shopCtrl>().getDressId(itemId));
  }
  // Whether the shop sells the item and the player can use it. If the player already has the look
  // for ever, its items would only be turned into gold.
  bool canBuy(ItemId itemId) const {
    return !module<dressCtrl>().ownsForEver(skin_) && dressShopltCtrl::inSale(entryOf(itemId));
  }
  Value dress() const { return module<shopCtrl>().getDressId(selected_); }

  void showButtons() {
    const bool canUse = !selected_.isNothing() && owned(selected_) > 0;
    const bool isSold = !selected_.isNothing() && !canUse && canBuy(selected_);
    use_->setVisible(canUse);
    buy_->setVisible(isSold);
    source_->setVisible(!selected_.isNothing() && !canUse && !isSold);
    if (!isSold) return;
    const Value entry = entryOf(selected_);
    const Value original = module<shopCtrl>().getShopOriginal(dress());
    const bool isReduced = !original.isNothing() && dressShopltCtrl::inDiscount(entry);
    gold_->setText(thousandsText(dressShopltCtrl::getCurrentPrice(entry)));
    gold_->setY(isReduced ? kSalePriceY : kPriceY);
    original_->setVisible(isReduced);
    if (!isReduced) return;
    original_->setText(thousandsText(original));
    const double middle = original_->height() / 2;
    VornDDrawTextUnderLine(*original_, {200, 30, 20}, 5, Point{0, middle},
                           Point{original_->width(), middle});
  }

  Value skin_, selected_, first_;
  std::vector<Cell> cells_;
  Ref<Node> cell_;
  Handle<commonItemTips> tip_;
  TimerId timer_ = 0;
  double pause_ = kTipPause, rested_ = 0;
  Child<ScrollView> list_{this, "ScrollView_list"};
  Child<Button> use_{this, "Button_use"}, buy_{this, "Button_buy"}, source_{this, "Button_source"};
  Child<Text> gold_{this, "Text_gold"}, original_{this, "Text_original"};
};

VIEW_CLASS(castleExchangeDressView);
VIEW_SAMPLE(castleExchangeDressView, [] { return Args{8051021}; });
VIEW_PHASE(castleExchangeDressView, sources, [] { return Args{8051025}; });
