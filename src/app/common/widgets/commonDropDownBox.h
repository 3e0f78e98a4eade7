// A box that opens a list when it is tapped. A choice or a touch beside the list closes it.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/scrollView.h"

class commonDropDownBox : public View {
 public:
  // `scroll` is the list, closed at first. `touchPanel` lies behind it and hears touches beside it.
  void initBox(ScrollView& scroll, Node* touchPanel);
  void setSelectedCallback(Fn<void(Node& row)> callback) { selected_ = std::move(callback); }
  void setShrinkCallback(Fn<void()> callback) { shrunk_ = std::move(callback); }
  void setExpandCallback(Fn<void()> callback) { expanded_ = std::move(callback); }
  void expand();
  void shrinkEx();
  bool isExpanded() const { return isExpanded_; }

 private:
  void choose(Point at);

  Weak<ScrollView> scroll_;
  Weak<Node> touchPanel_;
  Fn<void(Node&)> selected_;
  Fn<void()> shrunk_, expanded_;
  bool isExpanded_ = false;
};
