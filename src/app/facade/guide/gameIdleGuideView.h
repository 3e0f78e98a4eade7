// The second edition's form of a guide's line: the adviser stands on the right, and a touch goes on
// at once. zymVornDCreateGuideView opens it.
#pragma once

#include "app/facade/guide/gameGuideOpeningView.h"

class gameIdleGuideView : public gameGuideOpeningView {
 public:
  void setNpcAlignL() { changeSides(); }
  void clickTouchQuick() { delayForTouch_ = 0; }
  // Shows the figure of that name instead of the adviser's.
  void setNpcSpine(const std::string& name);
};
