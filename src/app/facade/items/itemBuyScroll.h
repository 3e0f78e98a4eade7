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
  FIELD(int, shopID)        // where it is sold; 0 when it isn't
  FIELD(double, needGold)
  FIELD(bool, isReduced)  // which is less than usual
};

class itemBuyScroll : public dynamicScroll {
 public:
  struct Data {
    Table itemList;  // ids
    Fn<void(const ItemBarControl&)> itemCallBack;
    std::string itemStyle = "commonItemUseBar_01";
    Size itemSize = {560, 118};
  };
  // Shows these items; the list stays where it was scrolled to.
  void init(const Data& data);

 private:
  Ref<Node> bar(ItemId itemId, Node* reused);
  void pressed(const ItemBarControl& control);

  Data data_;
  std::vector<std::pair<int, bool>> buttons_;  // the items, and whether each is used or bought
  FreshOffer offer_;                           // since the list was shown
};

// The items among these that the player has or can buy, in their order in the bag.
Table usableItems(const Table& itemIds);
