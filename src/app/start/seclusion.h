// A client cut off from the world, for pictures and the tour: it has its own settings, a clock that
// only advances with its frames, no network and no sound, and it opens nothing on the desktop.
#pragma once

#include "app/start/ownSettings.h"
#include "engine/devices/audio.h"
#include "engine/network/http.h"
#include "engine/system/clock.h"
#include "engine/system/native.h"

class Seclusion {
 public:
  Seclusion();
  ~Seclusion();
  // Lets time pass, frame by frame. `frame` is the length of a frame, which can be longer if no
  // picture is taken meanwhile.
  void step(double seconds, double frame = 1.0 / 60);
  // Waits until the login has led into the game; false if it doesn't. The login loads pictures in
  // another thread, so this takes real time.
  bool waitForGame();

 private:
  // Every request fails, a frame later.
  struct NoNetwork : Http {
    void send(HttpRequest request, Fn<void(const HttpAnswer&)> done) override;
    void update() override {}
  };
  struct NoDesktop : Native {
    void copyText(const std::string&) override {}
    void openAddress(const std::string&) override {}
    void alert(const std::string&, const std::string&, const std::vector<std::string>&,
               Fn<void(int)>) override {}
  };

  OwnSettings settings_;
  SteppedClock clock_;
  Audio silence_;
  NoNetwork network_;
  NoDesktop desktop_;
};
