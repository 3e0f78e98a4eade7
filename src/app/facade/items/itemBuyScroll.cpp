#include "app/facade/items/itemBuyScroll.h"

#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(itemBuyScroll);

namespace {

// The shop's offer for the item. Nothing if there is none, or if the player has reached the daily
// limit.
std::optional<ShopItem> offerOf(ItemId itemId) {
  const shopCtrl& shop = module<shopCtrl>();
  const auto offer = shop.getShopItemByItemID(itemId);
  const auto limit = offer ? shop.getLimitDataByID(offer->shopItemID()) : std::nullopt;
  return limit && (*limit)["cur"].num() < 1 ? std::nullopt : offer;
}

ItemBarControl controlOf(ItemId itemId) {
  const auto offer = offerOf(itemId);
  ItemBarControl control;
  control.itemID(itemId.integer());
  control.itemCount(module<backpackCtrl>().getItemCount(itemId));
  control.shopID(offer ? offer->shopItemID() : 0);
  control.needGold(offer ? shopltCtrl::getCurrentPrice(*offer) : 0);
  control.isReduced(offer && shopltCtrl::isReduced(*offer));
  return control;
}

}  // namespace

Table usableItems(const Table& itemIds) {
  Table usable;
  for (const Value& id : itemIds.values()) {
    ItemBarControl control = controlOf(id);
    if (control.itemCount() > 0 || control.shopID()) usable.push(id);
  }
  return usable;
}

void itemBuyScroll::init(const Data& data) {
  data_ = data;
  std::vector<std::pair<int, bool>> buttons;
  for (const Value& id : data.itemList.values())
    buttons.emplace_back(id.integer(), module<backpackCtrl>().getItemCount(id) > 0);
  if (!buttons_.empty() && buttons != buttons_) offer_.hasCome();
  buttons_ = std::move(buttons);
  Point place = scroll().offset();
  dynamicScroll::init(
      data.itemList, [this](int, ItemId itemId, Node* reused) { return bar(itemId, reused); },
      data.itemSize);
  scroll().setOffset(place);
}

Ref<Node> itemBuyScroll::bar(ItemId itemId, Node* reused) {
  Ref<Node> bar = reused ? Ref<Node>(reused) : loadLayout(data_.itemStyle);
  ItemBarControl control = controlOf(itemId);
  bool isOwned = control.itemCount() > 0;

  Node* cell = &bar->at("CCS_rewardEventItem_item");
  auto* reward = cell->view<rewardEventItem>();
  if (!reward) reward = createView<rewardEventItem>(cell).get();
  reward->setScroll(&scroll());
  reward->initData({{"itemID", itemId}, {"num", control.itemCount()}});

  bar->at<Text>("Text_name").setText(itemDesRead::getName(itemId));
  bar->at<Text>("Text_des").setText(publicRead::getDes(itemId));
  bar->at<Text>("Text_gold").setText(thousandsText(control.needGold()));

  auto bind = [&](const char* button, bool isUse, bool isShown) {
    Node* node = &bar->at(button);
    node->setVisible(isShown);
    node->setSwallowsTouches(false);
    node->onClick([this, control = ItemBarControl(control.table.copy()), isUse]() mutable {
      VornDPlaySound();
      control.use(isUse);
      control.buy(!isUse);
      pressed(control);
    });
  };
  bind("Button_use", true, isOwned);
  bind("Button_buy", false, !isOwned && control.shopID());
  return bar;
}

// After the last item is used, "Buy" replaces "Use" or another item moves up. Taps that were meant
// for the old button are ignored.
void itemBuyScroll::pressed(const ItemBarControl& control) {
  if (offer_.isMeant()) data_.itemCallBack(control);
}
