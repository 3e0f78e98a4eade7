// An order may have been carried out though its answer was lost. Screens then read anew how things
// stand, as they do at the message of that answer.
//
//   return readAnew(ask("allianceRelationCtrl.reqDelRelation", {aid}), "MESSAGE_…_DATA_CHANGE");
#pragma once

#include "app/common/messages/gameMessageManager.h"
#include "app/state/base/request.h"

inline Request readAnew(const Request& order, MessageName message, const Table& data = {}) {
  return order.then([=](const Answer& answer) {
    if (answer.isLost) VornDSendMessage(message, data);
  });
}
