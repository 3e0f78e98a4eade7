// Two goods of the item shop, side by side. The view's origin is its upper left corner.
#pragma once

#include "app/common/panels/panelFactory.h"
#include "app/constdef/ids.h"
#include "app/game/items/bag/shopSingleItem.h"

class shopFloor : public baseView {
 public:
  // `goods` contains up to two goods. They can't be touched where they are scrolled out of
  // `listView`.
  void initData(const Table& goods, ScrollView* listView);
  // Makes the next `initData` highlight the cell that sells this item.
  void jumpSelectItemId(ItemId itemId) { jumpItemId_ = itemId; }
  // Shows what an item is while the finger rests on it.
  void openItemInfo(ItemId itemID);
  void closeItemInfo();

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Handle<shopSingleItem> cells_[2];
  Table goods_;
  Value jumpItemId_;
  Handle<basePanel> tips_;
};
