// Two goods of the item shop side by side.
#pragma once

#include "app/game/bagView/shopSingleItem.h"

class shopFloor : public baseView {
 public:
  static constexpr Size kSize{630, 170};

  void initData(const Table& goods);  // up to two
  // From the next `initData` on that good shines.
  void jumpSelectItemId(const Value& itemId);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Handle<shopSingleItem> cells_[2];
};
