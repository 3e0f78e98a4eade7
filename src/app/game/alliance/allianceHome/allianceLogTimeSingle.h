// The date above entries of the alliance log.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

class allianceLogTimeSingle : public basePanel {
 public:
  // Takes a record whose `time` is the text. Without a record nothing is shown.
  void initData(const Args& entry) override { label_->setText(entry[0]["time"].text()); }
  double getSingleH() const { return label_->height() + kAbove; }

 private:
  static constexpr double kAbove = 25;

  Child<Text> label_{this, "Text_time"};
};
