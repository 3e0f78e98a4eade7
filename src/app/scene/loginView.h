// The first screen that a player sees: a picture of their kingdom, and how far the login has got.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

class loginView : public baseView {
 public:
  void ctor(const Args& params) override;
  // Advances the bar by `percent` of the stage `rangeId` (a gLoginRangeTbl).
  void loadWhenTheRightRange(int rangeId, double percent);
  double progress() const;  // 0 to 100

 private:
  void move(double seconds);

  Child<LoadingBar> bar_{this, "LoadingBar_login"};
  Child<Text> percent_{this, "Text_percent"};
  Child<Text> stage_{this, "Text_stage"};
  double done_[6] = {};  // how much of each stage is done
  double shown_ = 0;
};
