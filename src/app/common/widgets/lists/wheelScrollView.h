// Items one above the other on the rim of a wheel that turns under the finger; and a row of cells
// that slides.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/view.h"
#include "engine/widgets/listView.h"

class wheelScrollView : public View {
 public:
  // The items lie `posX` from the left, and further the farther they are from the middle.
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
// The cells side by side in a view of that size, each in a place of `cellWidth`; the row is at
// least as long as told.
Handle<smoothScrollView> VornDCreateSmoothScrollView(const std::vector<Ref<Node>>& cells, Size size,
                                                     double cellWidth = 0, double length = 0);

Handle<wheelScrollView> VornDCreateWheelScrollView(const std::vector<Ref<Node>>& itemArray,
                                                   Size viewSize, double cellHeight,
                                                   std::optional<double> circleRadius = {},
                                                   double posX = 0);
