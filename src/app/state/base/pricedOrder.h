// For orders that may have grown dearer by the time that they arrive.
#pragma once

#include "app/state/base/request.h"

// As `ask`, with the gold that the player was shown as the last value, so that he pays no more. The
// same again is the same request at any price: who had no answer yet pays once.
Request askAtPrice(double gold, std::string_view name, const Args& values);

// While one lives, that is the most that orders are given for: what a question has shown, which may
// have missed something.
class ShownPrice {
 public:
  explicit ShownPrice(double gold);
  ~ShownPrice();
  ShownPrice(const ShownPrice&) = delete;
  ShownPrice& operator=(const ShownPrice&) = delete;

 private:
  double before_;
};
