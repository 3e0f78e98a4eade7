// The emblems of the honour palace appear out of a noise, within a second.
#pragma once

#include <vector>

#include "engine/pictures/sprite.h"

class emblemDissolve {
 public:
  // From nothing on; `isGray` shows the picture without its colours.
  void add(const Ref<Sprite>& sprite, bool isGray);
  // False once all are there.
  bool advance(double seconds);

 private:
  struct Run {
    Ref<ProgramState> state;  // the emblem may have got another meanwhile
    bool isGray;
    double progress = -1;  // to 0
  };
  std::vector<Run> runs_;
};
