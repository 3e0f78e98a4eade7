// Controls how fast a battle is played, and from which round. Runs as a sub of the battle's flow,
// under its own name, and drives that flow's private clock.
#pragma once

#include "app/common/tabMachine/context.h"

class battlePlayController : public Context {
 public:
  // Restarts the battle at a round, counted from 0. Set by the battle.
  Fn<void(int round)> onSkip;

  void replay() { skipToRound(0); }
  void skipToRound(int round);
  bool isPaused() const;
  void pause();
  void resume();

  // A multiple of the normal speed.
  double getPlayRadio() const { return radio_; }
  void setPlayRadio(double ratio);
  double getDefaultTimeScale() const { return 1; }
  void setPlayRadioX1() { setPlayRadio(1); }
  void setPlayRadioX2() { setPlayRadio(2); }
  // Plays the battle one step slower or faster, within limits. `getPlayRadio` doesn't include these
  // steps.
  void decreaseRps();
  void increaseRps();

  const char* className() const override { return "battlePlayController"; }

 protected:
  Tab steps() override;

 private:
  void apply();
  double radio_ = 1, rate_ = 1;
};
