#include "app/game/city/merchant/merchanteTypeSingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/state/shop/merchanteRead.h"

VIEW_CLASS(merchanteTypeSingle, .isPart = true);

namespace {

constexpr double kGap = 135, kCellY = 5;

}  // namespace

void merchanteTypeSingle::setTypeName(int type) {
  setChildText(node(), "Text_type_name", i18n(merchanteRead::getTypeName(type)));
}

void merchanteTypeSingle::setItemList(const Table& ids) {
  std::vector<Value> sorted = ids.values();
  std::ranges::sort(sorted, [](const Value& a, const Value& b) { return a.num() < b.num(); });
  Node& row = node().at("Node_itemList");
  while (cells_.size() < sorted.size()) {
    cells_.push_back(createView<merchanteSingle>());
    cells_.back()->setScroll(scroll_);
    cells_.back().node()->setY(kCellY);
    row.addChild(cells_.back().node());
  }
  count_ = sorted.size();
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    cells_[i].node()->setVisible(i < count_);
    if (i < count_) cells_[i]->initData(sorted[i]);
  }
  VornDToCenter(&row, kGap, VornDFIsRA(), true, true);
}

void merchanteTypeSingle::refreshAllItem() {
  for (std::size_t i = 0; i < count_; ++i) cells_[i]->initView();
}

void merchanteTypeSingle::refreshTargetItem(ShopItemId shopItemID) {
  for (std::size_t i = 0; i < count_; ++i)
    if (cells_[i]->shopItemID().num() == shopItemID.num()) return cells_[i]->initView();
}
