/*
 * Builds one row of the shop list from two item cells made once in `ctor`. `initData` refills them
 * each time the row is used for other goods, so the cells are never rebuilt.
 */
#include "app/game/bagView/shopFloor.h"

#include "app/common/mirroring.h"

VIEW_CLASS(shopFloor);

Ref<Node> shopFloor::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("shopFloor");
}

void shopFloor::ctor(const Args&) {
  node().setSize(kSize);
  for (int i = 0; i < 2; ++i) {
    cells_[i] = createView<shopSingleItem>();
    Node& cell = cells_[i]->node();
    cell.setAnchor(0.5, 0.5);
    // The cells are centred at 157.5 and 472.5 of the width of 630.
    cell.setPosition(VornDFPosXForRight(kSize.width * (i + 0.5) / 2, kSize.width),
                     kSize.height / 2);
    node().addChild(&cell);
  }
}

void shopFloor::initData(const Table& goods) {
  for (int i = 0; i < 2; ++i) {
    bool isThere = i < goods.size();
    cells_[i]->node().setVisible(isThere);
    // Goods count from 1. With one good the second cell is hidden and keeps its old data.
    if (isThere) cells_[i]->initData(goods[i + 1]);
  }
}

void shopFloor::jumpSelectItemId(const Value& itemId) {
  for (const Handle<shopSingleItem>& cell : cells_) cell->setShowEfItemID(itemId);
}
