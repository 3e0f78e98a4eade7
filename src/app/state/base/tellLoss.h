// A player who taps for a request is told if it gets no answer, even if its screen has closed. An
// `Order` (base/order.h) is always told. For questions that are sent later than the tap:
//
//   tellLoss(module<lordInfoCtrl>().getLordInfoByUid(uid, kingdomId, {}));
#pragma once

#include "app/state/base/request.h"

Request tellLoss(const Request& order);
// If the request is lost, also sends `refresh`, for screens that wait for its end.
Request tellLoss(const Request& order, MessageName refresh, const Table& data = {});
// Tells the player that an answer was lost. Several losses at the same time are reported as one.
void tellLoss();
// Doesn't tell the player: the request is sent again, only notes what they have looked at, or its
// screen tells them.
Request hideLoss(const Request& order);
// For callbacks that are told of the loss and show it themselves.
void hideLoss();
