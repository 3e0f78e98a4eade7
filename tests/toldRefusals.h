// Counts the messages about refused or lost requests, instead of showing them to the player.
#pragma once

#include <string_view>
#include <utility>

#include "app/common/device/coreHooks.h"

class ToldRefusals {
 public:
  ToldRefusals() {
    coreHooks().showRefusal = [this](std::string_view error) { count_ += !error.empty(); };
  }
  ~ToldRefusals() { coreHooks().showRefusal = usual_; }
  int since() { return std::exchange(count_, 0); }  // since the last call

 private:
  const Fn<void(std::string_view)> usual_ = coreHooks().showRefusal;
  int count_ = 0;
};
