// Numbered pictures that follow each other for ever.
#pragma once

#include <string>

class Sprite;

struct FrameLoop {
  std::string pattern;  // "et_laba_display%02d.png", as a configuration names them
  int first = 1, last = 1;
};
// Replaces what the sprite did before. False, and nothing changes, when a picture is missing.
bool runFrames(Sprite& sprite, const FrameLoop& frames);
