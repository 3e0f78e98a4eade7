// What lies in the bag, by kinds. A tap on a thing opens its information below its row.
#pragma once

#include <set>

#include "app/common/baseView.h"
#include "app/common/widgets/commonLayout.h"
#include "app/common/widgets/commonTabButtonNode.h"
#include "app/state/backpackCtrl.h"
#include "engine/widgets/scrollView.h"

class itemSingleView;

class bagItemsView : public baseView {
 public:
  // Fits the list to the given height, fills it anew and scrolls to the top.
  void setHeight(double height);
  void onMessageListener() override;
  void onExitOther() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void choose(int kind);
  void refill();
  void tapped(itemSingleView& cell);
  void fillRow(Node& row, const Value& data);
  bool isOpen(const BagItem& item) const;

  Child<ScrollView> scroll_{this, "ScrollView_list"};
  Child<Node> top_{this, "Node_top"};
  Child<Node> empty_{this, "Text_empty"};
  Handle<commonTabButtonNode> kinds_;
  // Shared with the layout. A row holds either "cells" or "itemData", which decides the node it
  // gets.
  Ref<eventTable> rows_ = make<eventTable>();
  // An id of 0 means that nothing is open.
  BagItem open_;
  // Weak, because the cell belongs to its row. Set by fillRow for the effect of using an item.
  Weak<Node> openCell_;
  int kind_ = 0;
  // The kinds chosen so far, whose new marks are reset on leaving.
  std::set<int> visited_;
};
