#include "app/state/base/arrivedGoods.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/state/base/tellLoss.h"

static Request whenArrived(const Request& order, Fn<double()> owned, Fn<void()> show) {
  return order.then([owned, before = owned(), show](const Answer& answer) {
    if (!answer.isLost || owned() <= before) return;
    hideLoss();
    show();
  });
}

Request showArrived(const Request& order, Fn<double()> owned) {
  return whenArrived(order, std::move(owned), [] {});
}

Request showArrived(const Request& order, Fn<double()> owned, MessageName message,
                    const Table& data) {
  return whenArrived(order, std::move(owned), [=] { VornDSendMessage(message, data); });
}
