// What the stages with a draw share: three lines of text, a countdown and the button that draws;
// and a light that runs over the cells until it rests on the one that was drawn.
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
    bool isCounting = false;  // to the end of the state
  };
  void showLines(const Lines& lines);

  // Calls `step` every so many seconds until `stopLight`. A light that runs already begins anew.
  void startLight(double seconds, Fn<void()> step);
  void stopLight();
  static void playTick();
  static void showResult(const std::string& text);

  int Index = -1;  // how many cells the light has lit, less one
  bool isPlayingAction = false;
  Child<Node> light_{this, "Node_Light"};
  Child<Button> draw_{this, "Button_Draw"};

 private:
  TimerId checkRectTimer = 0;
  Handle<timerLabel> time_;
};
