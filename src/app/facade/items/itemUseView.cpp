#include "app/facade/items/itemUseView.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/usedItemScreen.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

// The edges of the list, between the header and the button at the bottom.
constexpr double kListTop = 588, kListBottom = 118;
constexpr double kHeaderHeight = 120, kButtonHeight = 94;

}  // namespace

void itemUseView::ctor(const Args&) {
  progress_->setVisible(false);
  goldButton_->setVisible(false);
  list_ = createView<itemBuyScroll>(node().find("ScrollView_list"));
}

void itemUseView::initData(const Args& data) {
  if (!data[0].isNothing()) itemType_ = data[0].integer();
  extra_ = data[1];
  refresh();
}

void itemUseView::onMessageListener() {
  for (MessageName change :
       {MessageName("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK"), MessageName("MESSAGE_RESOURCE_UPDATE"),
        MessageName("MESSAGE_LORDINFO_UPDATE_BASE"),
        MessageName("MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK")})
    VornDAddMessage(this, change, [this](const Table&) { refresh(); });
}

Table itemUseView::items() { return backpackltCtrl::getItemArray(itemType_); }

std::string itemUseView::title() const {
  return i18n(itemType_ == gItemType::WAR_GEM ? "warstone_get_more_title"
                                              : "common_text_use_items");
}

void itemUseView::placeList() {
  double top = hasHeader() ? kListTop : kListTop + kHeaderHeight;
  double bottom = goldButton_->isVisible() ? kListBottom : kListBottom - kButtonHeight;
  list_->scroll().setPosition(list_->scroll().x(), bottom);
  list_->scroll().setSize(list_->scroll().width(), top - bottom);
}

void itemUseView::refresh() {
  showTitle(*this, title());
  placeList();
  Table shown = usableItems(items());
  empty_->setVisible(shown.isEmpty());
  list_->init({.itemList = shown,
               .itemCallBack = [this](const ItemBarControl& control) { pressed(control); }});
}

void itemUseView::showGoldButton(const std::string& title, const std::string& price) {
  if (!goldButton_->isVisible()) {
    goldButton_->setVisible(true);
    placeList();
    list_->updateScroll();
  }
  goldTitle_->setText(title);
  VornDAutoScaleLabel(goldTitle_.get(), goldButton_->width() - 30);
  gold_->setText(price);
}

// Uses the item, or buys one. A bought item goes into the bag, and the same button then uses it.
void itemUseView::pressed(const ItemBarControl& control) {
  if (control.use()) {
    use(control.itemID());
  } else if (VornDEnoughGold(control.needGold())) {
    module<shopCtrl>().reqBuyInItemShop(control.shopID(), 1, false, control.isReduced());
  }
}

Request itemUseView::order(int itemId) {
  return module<backpackCtrl>().reqUseItem(itemId, 1, useExtra());
}

// ---- windows that differ only in their names and items

class propBuyView : public itemUseView {};
VIEW_CLASS(propBuyView, .layout = "itemUseView");
VIEW_SAMPLE(propBuyView, [] { return Args{gItemType::PEACE_SHIELD}; });

// Also shows what came out of a pack.
class vipBuyView : public itemUseView {
 public:
  void onMessageListener() override {
    itemUseView::onMessageListener();
    VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", &showUsedItem);
  }
};
VIEW_CLASS(vipBuyView, .layout = "itemUseView");
VIEW_SAMPLE(vipBuyView, [] { return Args{gItemType::ABBR_GENERAL_SPEED_UP}; });

class trainArmyLimitView : public itemUseView {};
VIEW_CLASS(trainArmyLimitView, .layout = "itemUseView");
VIEW_SAMPLE(trainArmyLimitView, [] { return Args{gItemType::SINGLE_TRAIN_ADD_COUNT}; });

// The items that restore stamina. Opens without data.
class physicalBuyView : public itemUseView {
 protected:
  void ctor(const Args& params) override {
    itemUseView::ctor(params);
    initData({gItemType::STAMINA});
  }
};
VIEW_CLASS(physicalBuyView, .layout = "itemUseView");
VIEW_SAMPLE(physicalBuyView, [] { return Args(); });

// For a player who has run out of stamina items or of coffee. The shop sells both.
class physicalExchangeView : public itemUseView {
 public:
  void initData(const Args& data) override {  // gPhysicalExchangeType
    const bool isCoffee = data[0] == gPhysicalExchangeType::coffeeItem;
    itemUseView::initData({isCoffee ? gItemEffectDef::BEAUTY_DIVINE : gItemType::STAMINA});
  }
};
VIEW_CLASS(physicalExchangeView, .layout = "itemUseView");
VIEW_SAMPLE(physicalExchangeView, [] { return Args(); });
