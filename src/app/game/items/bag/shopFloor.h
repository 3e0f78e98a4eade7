// Two goods of the item shop side by side. Its origin is its upper left corner.
#pragma once

#include "app/common/panels/panelFactory.h"
#include "app/constdef/ids.h"
#include "app/game/items/bag/shopSingleItem.h"

class shopFloor : public baseView {
 public:
  // `goods` holds up to two. Where they are scrolled out of `listView`, they can't be touched.
  void initData(const Table& goods, ScrollView* listView);
  // From the next `initData` on that good shines.
  void jumpSelectItemId(ItemId itemId) { jumpItemId_ = itemId; }
  // Tells what a thing is while the finger rests on it.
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
