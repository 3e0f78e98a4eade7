/*
 * Adds to the one-argument tellLoss a message that is sent only after a loss.
 */
#include "app/state/base/tellLoss.h"

#include "app/common/messages/gameMessageManager.h"

Request tellLoss(const Request& order, MessageName refresh, const Table& data) {
  return tellLoss(order).then([refresh, data](const Answer& answer) {
    if (answer.isLost) VornDSendMessage(refresh, data);
  });
}
