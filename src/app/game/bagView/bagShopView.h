// The item shop in the bag, by kinds.
#pragma once

#include "app/common/baseView.h"
#include "app/common/widgets/commonLayout.h"
#include "app/common/widgets/commonTabButtonNode.h"
#include "engine/widgets/scrollView.h"

class bagShopView : public baseView {
 public:
  void setHeight(double height);
  // Whether the shop sells the thing; it shines then, in the middle of the view.
  bool jumpTo(const Value& itemId);
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void choose(int kind);
  void refill();

  Child<ScrollView> scroll_{this, "ScrollView_list"};
  Child<Node> top_{this, "Node_top"};
  Handle<commonTabButtonNode> kinds_;
  Handle<commonLayout> layout_;
  Ref<eventTable> floors_ = make<eventTable>();
  int kind_ = 0;
  Value shining_;
};
