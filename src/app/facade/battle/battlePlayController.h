// How fast a battle is played, and where. It runs as a sub of the battle's flow, under its own
// name, and drives the private clock that this flow has.
#pragma once

#include "app/common/tabMachine/context.h"

class battlePlayController : public Context {
 public:
  // What begins the battle anew, at a round from 0. Set by the battle.
  Fn<void(int round)> onSkip;

  void replay() { skipToRound(0); }
  void skipToRound(int round);
  bool isPaused() const;
  void pause();
  void resume();

  // Times the usual speed.
  double getPlayRadio() const { return radio_; }
  void setPlayRadio(double ratio);
  double getDefaultTimeScale() const { return 1; }
  void setPlayRadioX1() { setPlayRadio(1); }
  void setPlayRadioX2() { setPlayRadio(2); }
  // Plays one step slower or faster, within limits; multiplies the speed above.
  void decreaseRps();
  void increaseRps();

  const char* className() const override { return "battlePlayController"; }

 protected:
  Tab steps() override;

 private:
  void apply();
  double radio_ = 1, rate_ = 1;
};
