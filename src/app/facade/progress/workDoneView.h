// Tells in large letters what has just been finished: a building, a research, soldiers. The power
// that it brings flies to the number at the lord's head. Several come one after another, ahead of
// all windows that open by themselves.
//
// It lies on the main screen, below all panels, and takes no touch: one that begins anywhere ends
// it, and does what it was meant for.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

class workDoneView : public basePanel {
 public:
  void ctor(const Args& params) override;
  // It isn't on the stack of panels.
  void onEnterOther() override;
  void onExitOther() override;

 private:
  void showNext();
  void flyPower();
  void leave();

  Child<Node> done_{this, "Top_Node_done"};
  Child<Node> power_{this, "Node_power"};
  Point powerPlace_;
  double bandHeight_ = 0;
  int listener_ = 0;
  bool isLeaving_ = false;
};
