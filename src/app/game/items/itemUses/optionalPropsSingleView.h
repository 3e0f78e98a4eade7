// One of the items that the player can choose from a pack.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/facade/items/rewardEventItem.h"

class optionalPropsSingleView : public baseView {
 public:
  // `entry`: {itemId, count, itemOrder}. `itemOrder` is the item's place in the pack, from 1.
  void initData(const Table& entry);
  int getItemOrder() const { return entry_["itemOrder"].integer(); }
  const Value getItemId() const { return entry_["itemId"]; }
  double getItemCount() const { return entry_["count"].num(1); }
  void setNodeItemScale(double scale) { picture_->node().setScale(scale); }
  void setScroll(ScrollView* scroll) { picture_->setScroll(scroll); }
  void setSelectCallback(Fn<void(optionalPropsSingleView&)> chosen) { chosen_ = std::move(chosen); }
  void select() { mark_->setVisible(true); }
  void unSelect() { mark_->setVisible(false); }

 protected:
  void ctor(const Args& params) override;

 private:
  Table entry_;
  Handle<rewardEventItem> picture_;
  Fn<void(optionalPropsSingleView&)> chosen_;
  Child<Node> mark_{this, "Sprite_select"};
};
