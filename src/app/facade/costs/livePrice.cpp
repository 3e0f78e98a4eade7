#include "app/facade/costs/livePrice.h"

void followPrice(const Handle<basePanel>& buyBox, Fn<double()> price) {
  constexpr double kPause = 0.2;
  buyBox->node().every(kPause, [box = buyBox.get(), price](double) {
    if (const double now = price(); now > 0) box->call("setGoldLabel", {now});
  });
}
