#include "app/game/items/bag/shopSingleBuy.h"

class zym_shopSingleBuy : public shopSingleBuy {
 public:
  void setActionData(const Value&) override {}

 protected:
  Colors colors() const override {
    return {{255, 234, 0},
            {{88, 255, 22}, {255, 25, 25}},
            {255, 230, 100},
            {210, 175, 40},
            {135, 0, 0}};
  }
};

VIEW_OVERLAY(shopSingleBuy);
