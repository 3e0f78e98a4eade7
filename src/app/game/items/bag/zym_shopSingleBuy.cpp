/*
 * Replaces the colours of the purchase view, two of them by shared gold constants, and ignores any
 * action data.
 */
#include "app/facade/costs/priceColors.h"
#include "app/game/items/bag/shopSingleBuy.h"

class zym_shopSingleBuy : public shopSingleBuy {
 public:
  void setActionData(const Value&) override {}

 protected:
  Colors colors() const override {
    return {{255, 234, 0}, {{88, 255, 22}, {255, 25, 25}}, kGoldEnough, {210, 175, 40}, kGoldShort};
  }
};

VIEW_OVERLAY(shopSingleBuy);
