// A panel that folds out below a button and away again.
#pragma once

#include "engine/scene/view.h"

class foldingPanel : public View {
 public:
  void ctor(const Args& seconds) override;  // for folding in or out
  bool getIsShowing() const { return isShowing_; }
  void showPanel();
  void hidePanel();
  void toggle() { isShowing_ ? hidePanel() : showPanel(); }
  // Folds the panel away without an animation.
  void resetPanel();

 private:
  void fold(double scale);

  double seconds_ = 0;
  bool isShowing_ = false;
};
