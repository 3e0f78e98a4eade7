// Who hands the day's reward over: the companion who loves the player most, or the adviser as long
// as none has come.
#pragma once

#include <string>

#include "app/facade/companions/beauty3dScene.h"

class dailyRewardGiver : public View {
 public:
  void ctor(const Args& params) override;
  // `top` is that of her head; what lies before her hides her up to `table`. Tells where her chin
  // is.
  double stand(double top, double table);
  void give();
  std::string hall() const;  // behind her

 private:
  int companion_ = 0;
  Handle<beauty3dScene> scene_;
  Ref<Node> adviser_;
};
