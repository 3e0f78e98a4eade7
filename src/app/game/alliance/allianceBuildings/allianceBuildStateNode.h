// A list of the alliance's buildings that need soldiers, each with a link to its place on the map.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/windowedList.h"

class allianceBuildStateNode : public basePanel {
 public:
  void initData(const Args& data) override;  // [{bid, pos, state}]

 protected:
  void construct() override;
  void ctor(const Args& params) override;
  // Returns how high the list should be for content of the given height.
  virtual double fitList(double contentHeight);
  virtual Point lineAt(int index, double contentHeight) const;
  virtual double contentHeight(int count) const { return 100.0 * count; }
  virtual void decorate(Node& line, int index) const {}

  Color underline = {0, 60, 85};
  double underlineWidth = 1;
  Child<ScrollView> list_{this, "ScrollView_build"};

 private:
  void fill(int index, Node& line);

  double baseHeight_ = 0;
  Ref<Node> template_;
  Ref<WindowedList> lines_;
  Table entries_;
};
