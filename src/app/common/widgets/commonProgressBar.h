// A progress bar with a label for the numbers.
#pragma once

#include "engine/scene/view.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

struct ProgressDate {
  double maxValue = 0;
  double curValue = 0;
};

class commonProgressBar : public View {
 public:
  // Shows the progress; with a maximum of 0 the bar is empty.
  void setProgressDate(const ProgressDate& date);
  double getProgress() const { return bar_->percent(); }
  // Shows a text instead of the numbers, until the next `setProgressDate`.
  void setProgressText(const std::string& text) { text_->setText(text); }
  void setProgressBarCapInsets(const Rect& insets) { bar_->setCapInsets(insets); }
  // Sets the fractions at which the bar's shine is hidden, such as 0 and 1.
  void setHideParticlePercentList(const std::vector<double>& shares);

 private:
  void placeShine();

  Child<LoadingBar> bar_{this, "LoadingBar_progress"};
  Child<Text> text_{this, "Text_progress"};
  Child<Node> shine_{this, "Image_shine"};
  std::vector<double> hidden_{0, 1};
};
