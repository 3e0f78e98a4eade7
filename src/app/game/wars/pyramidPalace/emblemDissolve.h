// Makes the emblems of the honour palace appear out of noise within a second.
#pragma once

#include <vector>

#include "engine/pictures/sprite.h"

class emblemDissolve {
 public:
  // Adds an emblem, which is invisible at first. `isGray` shows its picture without colours.
  void add(const Ref<Sprite>& sprite, bool isGray);
  // Returns false once all emblems are fully visible.
  bool advance(double seconds);

 private:
  struct Run {
    Ref<ProgramState> state;  // kept here, because the sprite may get another state
    bool isGray;
    double progress = -1;  // rises from -1 to 0
  };
  std::vector<Run> runs_;
};
