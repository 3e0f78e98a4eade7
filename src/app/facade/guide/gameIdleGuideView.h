// The second edition's version of a guide's line: the adviser is on the right, and a touch
// continues immediately. zymVornDCreateGuideView opens it.
#pragma once

#include "app/facade/guide/gameGuideOpeningView.h"

class gameIdleGuideView : public gameGuideOpeningView {
 public:
  void setNpcAlignL() { changeSides(); }
  void clickTouchQuick() { delayForTouch_ = 0; }
  // Replaces the adviser's figure with the one called `name`.
  void setNpcSpine(const std::string& name);
};
