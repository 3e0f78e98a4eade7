// A player who taps for a request is told if it gets no answer, even if its screen has closed. For
// orders that are sent later than the tap:
//
//   tellLoss(playerCity().upgradeBuildReq(slot, mode, bid));
#pragma once

#include "app/state/base/request.h"

Request tellLoss(const Request& order);
// The order may have been carried out all the same, so if the answer is lost, also sends `refresh`,
// for the screens to show that.
Request tellLoss(const Request& order, MessageName refresh, const Table& data = {});
// Tells the player that an answer was lost. Several losses at the same time are reported as one.
void tellLoss();
// Doesn't tell the player: the request is sent again, only notes what they have looked at, or its
// screen tells them.
Request hideLoss(const Request& order);
// For callbacks that are told of the loss, find that the order has been carried out, and show that
// instead.
void hideLoss();
