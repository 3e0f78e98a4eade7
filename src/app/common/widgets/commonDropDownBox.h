// A box that opens a list when it is tapped. Choosing a row or touching outside the list closes it.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/scrollView.h"

class commonDropDownBox : public View {
 public:
  // `scroll` is the list, which is closed at first. `touchPanel` lies behind it and receives
  // touches outside the list.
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
