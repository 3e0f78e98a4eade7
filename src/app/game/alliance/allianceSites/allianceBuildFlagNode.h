// The alliance's flags: how many there are, who has set the most, and a button to build a new one.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

class allianceBuildFlagNode : public basePanel {
 public:
  void initData(const Args& data) override;  // [{uid, nickname, iconID, avatar, count}]

 protected:
  void ctor(const Args& params) override;
  // The position of a row whose upper edge is at `top`, and the badge of a rank up to 3.
  virtual Point rowPlace(double top) const;
  virtual std::string badge(int rank) const;

  Child<Button> build_{this, "Button_build"};

 private:
  void fill(int index, Node& row);
  void build();

  Child<ScrollView> list_{this, "ScrollView_flags"};
  Ref<Node> template_;
  Ref<WindowedList> rows_;
  Table ranking_;
  double fullHeight_ = 0;
};
