#include "app/state/base/tellLoss.h"

#include "app/common/device/coreHooks.h"

Request tellLoss(const Request& order) {
  return order.then([](const Answer& answer) {
    if (answer.isLost) coreHooks().showRefusal(answer.error());
  });
}
