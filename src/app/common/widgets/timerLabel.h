// A label that counts down, a step a second. The label itself stays what it is.
#pragma once

#include <string>

#include "engine/scene/view.h"
#include "engine/text/text.h"

class timerLabel : public View {
 public:
  // Counts down from so many seconds, in place of a running count.
  void beginTime(double seconds);
  // Asks for the seconds left at each step.
  void beginTimeNode(Fn<double()> getSeconds);
  void endTime();
  bool isRunning() const { return timer_ != 0; }

  // Makes the label's text from the time that is left, written as a clock and in seconds.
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
