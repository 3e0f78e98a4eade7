#include "app/state/base/tellLoss.h"

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"

Request tellLoss(const Request& order) {
  return order.then([](const Answer& answer) {
    if (answer.isLost) coreHooks().showRefusal("lost");  // it may have been carried out
  });
}

Request tellLoss(const Request& order, MessageName refresh, const Table& data) {
  return tellLoss(order).then([refresh, data](const Answer& answer) {
    if (answer.isLost) VornDSendMessage(refresh, data);
  });
}
