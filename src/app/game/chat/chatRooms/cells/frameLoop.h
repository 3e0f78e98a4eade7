// An endless animation of numbered pictures.
#pragma once

#include <string>

class Sprite;

struct FrameLoop {
  std::string pattern;  // a format with the picture's number, such as "et_laba_display%02d.png"
  int first = 1, last = 1;
};
// Starts the animation, in place of the sprite's other actions. Returns false and changes nothing
// if a picture is missing.
bool runFrames(Sprite& sprite, const FrameLoop& frames);
