// How long a march is still under way: a bar with a clock, or what the tower lacks to tell it.
#pragma once

#include <optional>

#include "app/common/widgets/timerLabel.h"
#include "engine/widgets/loadingBar.h"

class watchTowerProgressBar : public View {
 public:
  // Counts down from `seconds`; without one of the two the tower's missing level shows.
  void initData(std::optional<double> seconds, std::optional<double> total);
  void tipLevelLimit();
  void beginTime();
  void endTime() { timerLabel_->endTime(); }
  void setTitle(const std::string& text);
  void setPercent(double cur, double max);
  // Makes the bar wider than its layout by `change`; `alignment` is that of the title.
  void setMeSize(double change, std::optional<int> alignment = {});
  // The look of help in the second edition.
  void setProgressBarTexture();
  void setDefaultTexture();

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Image> imgBg_{this, "imgBg"};
  Child<LoadingBar> loadingbarProgress_{this, "loadingbarProgress"};
  Child<Text> textTitle_{this, "textTitle"};
  Handle<timerLabel> timerLabel_;
  double width_ = 0, titleX_ = 0;  // of the layout, left to right
  double seconds_ = 0, total_ = 0;
  std::string frame_;  // of the layout, with the title's colour
  Color color_;
  double fontSize_ = 0;
};
