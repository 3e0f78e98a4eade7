// A vertical list whose items lie on the rim of a wheel, and a row of cells that slides sideways.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/view.h"
#include "engine/widgets/listView.h"

class wheelScrollView : public View {
 public:
  // The item in the middle lies `posX` from the left. The farther another item is from the middle,
  // the further to the right it lies.
  void initData(const std::vector<Ref<Node>>& itemArray, double posX, double cellHeight,
                double circleRadius);
  ListView& list() const { return static_cast<ListView&>(node()); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  void bend();
  double posX_ = 0, radius_ = 0;
};

class smoothScrollView : public View {
 public:
  void setInertiaValue(double value) { scrollView->setInertia(value); }
  ListView* scrollView = nullptr;
};
// Shows the cells side by side in a view of the given size, each in a slot of width `cellWidth`.
// The row is at least `length` long.
Handle<smoothScrollView> VornDCreateSmoothScrollView(const std::vector<Ref<Node>>& cells, Size size,
                                                     double cellWidth = 0, double length = 0);

Handle<wheelScrollView> VornDCreateWheelScrollView(const std::vector<Ref<Node>>& itemArray,
                                                   Size viewSize, double cellHeight,
                                                   std::optional<double> circleRadius = {},
                                                   double posX = 0);
