// Base of the stages with a draw: three lines of text, a countdown, the button that draws, and a
// light that runs over the cells until it stops at the drawn one.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "engine/widgets/button.h"

class pyramidDrawNode : public baseView {
 public:
  void ctor(const Args&) override;

 protected:
  struct Lines {
    std::string head, result = {}, hint = {};
    bool canDraw = false;
    bool isCounting = false;  // counts down to the end of the state
  };
  void showLines(const Lines& lines);

  // Calls `step` every `seconds` until `stopLight`. Restarts a light that is already running.
  void startLight(double seconds, Fn<void()> step);
  void stopLight();
  static void playTick();
  static void showResult(const std::string& text);

  int Index = -1;  // number of cells lit so far, minus one
  bool isPlayingAction = false;
  Child<Node> light_{this, "Node_Light"};
  Child<Button> draw_{this, "Button_Draw"};

 private:
  TimerId checkRectTimer = 0;
  Handle<timerLabel> time_;
};
