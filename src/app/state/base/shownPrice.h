// For orders whose price may have risen since the player confirmed it.
#pragma once

// While an instance lives, no order is sent with a higher `ShownGold` (order.h) than this price.
class ShownPrice {
 public:
  explicit ShownPrice(double gold);
  ~ShownPrice();
  ShownPrice(const ShownPrice&) = delete;
  ShownPrice& operator=(const ShownPrice&) = delete;

 private:
  double before_;
};
