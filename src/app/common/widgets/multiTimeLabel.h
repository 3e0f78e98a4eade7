// A countdown spread over four labels: days, hours, minutes and seconds.
#pragma once

#include <vector>

#include "app/common/widgets/timerLabel.h"

class multiTimeLabel : public timerLabel {
 public:
  // With a day or more left, all four labels are shown, otherwise the last three, moved to the
  // middle.
  void initLabelArray(const std::vector<Text*>& labels, Node* background, Node* positionNode);
  void setVisible(bool isVisible) { node().setVisible(isVisible); }

 protected:
  void showTime(const std::string& timeText, double secondsLeft) override;

 private:
  std::vector<Weak<Text>> labels_;
  Weak<Node> positionNode_;
  Point home_;
};
