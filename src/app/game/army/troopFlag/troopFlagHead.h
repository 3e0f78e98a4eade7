// The headline of a part of the troop list.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"

class troopFlagHead : public baseView {
 public:
  void initData(const std::string& text) { count_->setText(text); }
  double getMeHeight() const { return ground_->height(); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Child<Text> count_{this, "textCount"};
  Child<Node> ground_{this, "ImageBg"};
};
