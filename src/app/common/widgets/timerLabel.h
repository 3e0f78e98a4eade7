// Adds a countdown to a label, which is updated every second.
#pragma once

#include <string>

#include "engine/scene/view.h"
#include "engine/text/text.h"

class timerLabel : public View {
 public:
  // Counts down from `seconds`, instead of any running countdown.
  void beginTime(double seconds);
  // Counts down by asking `getSeconds` for the seconds left at each step.
  void beginTimeNode(Fn<double()> getSeconds);
  void endTime();
  bool isRunning() const { return timer_ != 0; }

  // Sets the function that makes the label's text from the time left, which it gets as a clock text
  // and in seconds.
  void setTimeLast(Fn<std::string(const std::string& timeText, double secondsLeft)> formatter);
  void setTimeEndListener(Fn<void()> callback) { ended_ = std::move(callback); }
  void setTimeUpdateListener(Fn<void(double secondsLeft)> callback) {
    updated_ = std::move(callback);
  }
  void setString(const std::string& text);

  void onEnter() override;

 protected:
  virtual void showTime(const std::string& timeText, double secondsLeft);

 private:
  void step();

  Fn<double()> getSeconds_;
  Fn<std::string(const std::string&, double)> formatter_;
  Fn<void()> ended_;
  Fn<void(double)> updated_;
  TimerId timer_ = 0;
};
