/*
 * Shows the shop's goods as a scrolling list of rows of two, one kind at a time. Choosing a tab
 * sets `kind_`, and `refill` regroups that kind's goods into `floors_`, the table behind the list
 * layout. `jumpTo` searches the kinds for a thing, then switches to its tab and scrolls to its
 * row. The row cells read `shining_` when they are refreshed, so it has to be set before the
 * refill.
 */
#include "app/game/bagView/bagShopView.h"

#include "app/common/gameMessageManager.h"
#include "app/common/i18n.h"
#include "app/common/nodeLookup.h"
#include "app/game/bagView/shopFloor.h"
#include "app/state/shopCtrl.h"
#include "engine/layout.h"

VIEW_CLASS(bagShopView);

namespace {

constexpr double kTabsHeight = 78;
constexpr struct {
  const char *list, *title;
} kKinds[] = {{"hot", "shop_hot"},
              {"battle", "bag_war"},
              {"resource", "bag_resources"},
              {"other", "bag_other"}};

}  // namespace

Ref<Node> bagShopView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("bagShopView");
}

void bagShopView::ctor(const Args&) {
  layout_ = VornDCreateLayout(
      scroll_->inner(),
      {.eTable = floors_,
       .scroll = scroll_.get(),
       .createCell = [](const CellInfo&) { return createView<shopFloor>().node(); },
       .refreshCell =
           [this](const CellInfo& info) {
             auto* floor = info.cell->view<shopFloor>();
             // Comes before `initData`, which is where the cells take up a changed choice.
             floor->jumpSelectItemId(shining_);
             floor->initData(info.getData().table());
           },
       .getCellSize = [](const Value&) { return shopFloor::kSize; }});
  kinds_ = extendedChild<commonTabButtonNode>(*this, "CCS_commonTabButtonNode_kinds");
  std::vector<TabButton> tabs;
  // The size before the push is the tag, so tags run from 0 in step with `kKinds`.
  for (const auto& kind : kKinds)
    tabs.push_back({i18n(kind.title), [this](int tag) { choose(tag); }, int(tabs.size())});
  kinds_->initData(tabs);
  choose(0);
}

void bagShopView::setHeight(double height) {
  node().setSize(node().width(), height);
  top_->setY(height);
  scroll_->setSize(scroll_->width(), height - kTabsHeight);
  refill();
  scroll_->jumpToTop();
}

void bagShopView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ITEM_LIMITITEM_TIMEOUT_BACK", [this](const Table&) { refill(); });
}

void bagShopView::choose(int kind) {
  kind_ = kind;
  refill();
  scroll_->jumpToTop();
}

void bagShopView::refill() {
  Table floors;
  for (const Value& good :
       module<shopCtrl>().getShopItemList()[kKinds[kind_].list].table().values()) {
    // Tables count from 1, so the index `size()` is the last row. Five goods give rows of 2, 2 and
    // 1.
    if (floors.isEmpty() || floors[floors.size()].table().size() == 2) floors.push(Table());
    floors[floors.size()].table().push(good);
  }
  floors_->replace(floors);
}

bool bagShopView::jumpTo(const Value& itemId) {
  Table lists = module<shopCtrl>().getShopItemList();
  for (int kind = 0; kind < int(std::size(kKinds)); ++kind) {
    int place = 0;
    for (const Value& good : lists[kKinds[kind].list].table().values()) {
      ++place;
      if (ShopItem(good).itemId() != itemId.integer()) continue;
      shining_ = itemId;
      kinds_->updateBtnState(kind);
      choose(kind);
      // `place` counts from 1 and a row holds two: places 3 and 4 both give row 2.
      layout_->scrollToIndex((place + 1) / 2);
      return true;
    }
  }
  return false;
}
