// An item in the shop of the alliance competition.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/facade/items/rewardEventItem.h"

class shopSingle : public baseView {
 public:
  // `goods` is {itemID, pay, itemLimit, buyCount}; `scroll` is the list that contains the row.
  void initData(const Table& goods, ScrollView* scroll);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override { return target.node; }
  void ctor(const Args& params) override;

 private:
  int left() const;
  void openBuyBox();
  void shopCallback(double count);

  Table goods_;
  Handle<rewardEventItem> item_;
};
