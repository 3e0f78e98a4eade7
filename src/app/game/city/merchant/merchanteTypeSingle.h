// The merchant's goods of one type, in a row under its name.
#pragma once

#include <vector>

#include "app/constdef/ids.h"
#include "app/game/city/merchant/merchanteSingle.h"

class merchanteTypeSingle : public baseView {
 public:
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  void setTypeName(int type);
  void setItemList(const Table& ids);
  void refreshAllItem();
  void refreshTargetItem(ShopItemId shopItemID);

 private:
  std::vector<Handle<merchanteSingle>> cells_;
  std::size_t count_ = 0;  // the number of cells that show something
  ScrollView* scroll_ = nullptr;
};
