// Labels and progress bars that count up or down to a new value.
#pragma once

#include "engine/scene/view.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

class commonScoreLabel : public View {
 public:
  void setIsFormatThousands(bool isFormatted);
  // Called with each value on the way.
  void setUpdateCallBack(Fn<void(double value)> callBack) { callBack_ = std::move(callBack); }
  void setScore(double value);
  void runToScore(double value, double seconds = 0.8);
  double getScore() const { return score_; }

 private:
  void show(double value);

  Fn<void(double)> callBack_;
  double score_ = 0;
  int running_ = 0;
  bool isFormatted_ = false;
};

class commonScoreBar : public View {
 public:
  void setPercent(double percent);
  void runToPercent(double percent, double seconds = 0.8);

 private:
  LoadingBar& bar() const { return static_cast<LoadingBar&>(node()); }
  int running_ = 0;
};

// Attaches a commonScoreLabel to `label`, or to a new label if `label` is null. A label that
// already has one keeps it.
Handle<commonScoreLabel> VornDCreateScoreLabel(Text* label = nullptr, bool isThousandFormat = false,
                                               const Fn<void(double)>& callFunc = {});
Handle<commonScoreBar> VornDCreateScoreBar(LoadingBar* progressBar);
