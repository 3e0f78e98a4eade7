// A panel that unfolds below a button, and folds up again.
#pragma once

#include "engine/scene/view.h"

class foldingPanel : public View {
 public:
  // `seconds` is how long the panel takes to unfold or fold up.
  void ctor(const Args& seconds) override;
  bool getIsShowing() const { return isShowing_; }
  void showPanel();
  void hidePanel();
  void toggle() { isShowing_ ? hidePanel() : showPanel(); }
  // Folds the panel up without an animation.
  void resetPanel();

 private:
  void fold(double scale);

  double seconds_ = 0;
  bool isShowing_ = false;
};
