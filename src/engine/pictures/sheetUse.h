// A `SheetUse` keeps a sheet of pictures loaded for as long as it lives.
#pragma once

#include <string>

#include "engine/pictures/spriteFrames.h"

class SheetUse {
 public:
  explicit SheetUse(std::string_view path) : path_(path) { SpriteFrames::get().loadSheet(path_); }
  ~SheetUse() { SpriteFrames::get().unloadSheet(path_); }
  SheetUse(const SheetUse&) = delete;
  SheetUse& operator=(const SheetUse&) = delete;

 private:
  std::string path_;
};
