/*
 * Splits the remaining time into its parts and writes them into the labels by their order,
 * skipping labels that are missing or gone.
 */
#include "app/common/widgets/multiTimeLabel.h"

#include "app/common/language/timeText.h"

VIEW_CLASS(multiTimeLabel);

void multiTimeLabel::initLabelArray(const std::vector<Text*>& labels, Node*, Node* positionNode) {
  labels_.assign(labels.begin(), labels.end());
  positionNode_ = positionNode;
  // Each shift starts from this position, so repeated updates don't add up.
  if (positionNode) home_ = positionNode->position();
}

void multiTimeLabel::showTime(const std::string&, double secondsLeft) {
  ClockTexts time = VornDConvertSecondToStringDayEx(secondsLeft);
  std::string parts[] = {std::to_string(time.d), time.h, time.m, time.s};
  for (std::size_t i = 0; i < labels_.size() && i < 4; ++i)
    if (labels_[i]) labels_[i]->setText(parts[i]);
  if (labels_.empty() || !labels_[0]) return;
  labels_[0]->setVisible(time.d > 0);
  // Without the days, the other labels move over by half a step to stay in the middle.
  if (!positionNode_ || labels_.size() < 2 || !labels_[1]) return;
  // With the first labels at x = 100 and 180, the step is 80 and the row moves 40 to the left.
  double step = labels_[1]->x() - labels_[0]->x();
  positionNode_->setPosition(time.d > 0 ? home_ : home_ - Point{step / 2, 0});
}
