// For orders that may have grown dearer by the time that they arrive.
#pragma once

#include "app/state/base/request.h"

// As `ask`, and the last values tell what the player was shown, so that he doesn't get and pay for
// something else. The same again is the same request whatever is shown by then: who had no answer
// yet pays once.
Request askAsShown(const Args& shown, std::string_view name, const Args& values);
// First of all the gold, so that he pays no more.
Request askAtPrice(double gold, std::string_view name, const Args& values, const Args& shown = {});

// Once what the order was about `isOver`, the same again is another request, also if this one has
// no answer yet.
Request askAnewOnce(Fn<bool()> isOver, const Request& order);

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
