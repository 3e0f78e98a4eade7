#include "app/state/base/tellLoss.h"

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"

// Its controller and its screen may both want it told: the player hears it once.
Request tellLoss(const Request& order) {
  return order.then([asked = Weak<Object>(Value(order).object())](const Answer& answer) {
    static Weak<Object> told;
    if (!answer.isLost || told.get() == asked.get()) return;
    told = asked;
    coreHooks().showRefusal("lost");  // it may have been carried out
  });
}

Request tellLoss(const Request& order, MessageName refresh, const Table& data) {
  return tellLoss(order).then([refresh, data](const Answer& answer) {
    if (answer.isLost) VornDSendMessage(refresh, data);
  });
}
