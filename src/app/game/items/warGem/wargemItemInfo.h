// Describes a gem of the bag, below its row.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/widgets/button.h"

class wargemItemInfo : public baseView {
 public:
  // `record`: {itemData, itemPos, isComposite}. `itemData` is the gem, `itemPos` its column from 0.
  void initData(const Table& record);

 private:
  Child<Button> merge_{this, "Button_merge"};
};
