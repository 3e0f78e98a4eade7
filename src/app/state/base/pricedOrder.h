// For orders whose price may have risen by the time they arrive.
#pragma once

#include "app/state/base/request.h"

// Like `ask`, but the request ends with the values in `shown`: what the player has seen, so that
// they don't get and pay for something else. Repeating the order while it is under way makes no
// second request, even if `shown` differs, so that the player pays only once.
Request askAsShown(const Args& shown, std::string_view name, const Args& values);
// The same, with the price in gold that the player has seen as the first of those values, so that
// they don't pay more.
Request askAtPrice(double gold, std::string_view name, const Args& values, const Args& shown = {});

// Once `isOver` returns true, what the order was about has ended, and repeating the order makes a
// new request even if this one has no answer yet.
Request askAnewOnce(Fn<bool()> isOver, const Request& order);

// While an instance lives, no order is sent with a higher price than this one, which the player has
// confirmed. The current price may be higher.
class ShownPrice {
 public:
  explicit ShownPrice(double gold);
  ~ShownPrice();
  ShownPrice(const ShownPrice&) = delete;
  ShownPrice& operator=(const ShownPrice&) = delete;

 private:
  double before_;
};
