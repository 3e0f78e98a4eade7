/*
 * Polls the price on the box's own node, and closes the box when it drops from above 0 to 0 or
 * less.
 */
#include "app/facade/costs/livePrice.h"

void followPrice(const Handle<basePanel>& buyBox, Fn<double()> price) {
  constexpr double kPause = 0.2;
  buyBox->node().every(kPause, [box = buyBox.get(), price, before = price()](double) mutable {
    const double now = price();
    if (now > 0)
      box->call("setGoldLabel", {now});
    else if (before > 0)
      return box->closePanel();
    before = now;
  });
}
