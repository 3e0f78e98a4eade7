// Makes the emblems of the honour palace appear out of noise within a second.
#pragma once

#include <vector>

#include "engine/pictures/sprite.h"

class emblemDissolve {
 public:
  // Starts with an invisible emblem. `isGray` shows the picture without its colours.
  void add(const Ref<Sprite>& sprite, bool isGray);
  // Returns false once all emblems are fully visible.
  bool advance(double seconds);

 private:
  struct Run {
    Ref<ProgramState> state;  // the sprite may have got another state meanwhile
    bool isGray;
    double progress = -1;  // rises from -1 to 0
  };
  std::vector<Run> runs_;
};
