// The remaining time of a march: a bar with a countdown, or the tower level that is needed to see
// it.
#pragma once

#include <optional>

#include "app/common/widgets/timerLabel.h"
#include "engine/widgets/loadingBar.h"

class watchTowerProgressBar : public View {
 public:
  // Counts down from `seconds`. If either value is missing, shows which tower level is needed.
  void initData(std::optional<double> seconds, std::optional<double> total);
  void tipLevelLimit();
  void beginTime();
  void endTime() { timerLabel_->endTime(); }
  void setTitle(const std::string& text);
  void setPercent(double cur, double max);
  // Makes the bar wider than in the layout by `change`. `alignment` applies to the title.
  void setMeSize(double change, std::optional<int> alignment = {});
  // Gives the bar the look for marches that bring help, in the second edition only.
  void setProgressBarTexture();
  void setDefaultTexture();

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Image> imgBg_{this, "imgBg"};
  Child<LoadingBar> loadingbarProgress_{this, "loadingbarProgress"};
  Child<Text> textTitle_{this, "textTitle"};
  Handle<timerLabel> timerLabel_;
  double width_ = 0, titleX_ = 0;  // from the layout, before mirroring
  double seconds_ = 0, total_ = 0;
  std::string frame_;  // from the layout, like the title's colour
  Color color_;
  double fontSize_ = 0;
};
