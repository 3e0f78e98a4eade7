/*
 * Makes up for a lost answer: if the player owns more than before, the order did succeed, so the
 * notice of the loss is hidden and the message sent after all.
 */
#include "app/state/shop/arrivedGoods.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/state/base/tellLoss.h"

Request showArrived(const Request& order, Fn<double()> owned, MessageName message,
                    const Table& data) {
  // `before` is counted when this function is called, not when the answer comes.
  return order.then([owned, before = owned(), message, data](const Answer& answer) {
    if (!answer.isLost || owned() <= before) return;
    hideLoss();
    VornDSendMessage(message, data);
  });
}
