// A list of items, each with a button that uses it, or buys it when the player has none.
#pragma once

#include "app/common/nodes/freshOffer.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/ids.h"
#include "engine/base/record.h"

// What the player pressed.
struct ItemBarControl : Record {
  RECORD(ItemBarControl)
  FIELD(bool, use)
  FIELD(bool, buy)
  FIELD(int, itemID)
  FIELD(double, itemCount)  // owned
  FIELD(int, shopID)        // the item's entry in the shop; 0 if it isn't sold
  FIELD(double, needGold)
  FIELD(bool, isReduced)  // `needGold` is a reduced price
};

class itemBuyScroll : public dynamicScroll {
 public:
  struct Data {
    Table itemList;  // ids
    Fn<void(const ItemBarControl&)> itemCallBack;
    std::string itemStyle = "commonItemUseBar_01";
    Size itemSize = {560, 118};
  };
  // Shows these items and keeps the scroll position.
  void init(const Data& data);

 private:
  Ref<Node> bar(ItemId itemId, Node* reused);
  void pressed(const ItemBarControl& control);

  Data data_;
  std::vector<std::pair<int, bool>> buttons_;  // each item, and whether the player has any
  FreshOffer offer_;                           // ignores taps just after the buttons have changed
};

// Returns those of the items that the player has or can buy, in the same order.
Table usableItems(const Table& itemIds);
