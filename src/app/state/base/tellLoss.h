// The player hears when no answer came to what he tapped, also if its screen has closed. For orders
// that go out later than his tap:
//
//   tellLoss(playerCity().upgradeBuildReq(slot, mode, bid));
#pragma once

#include "app/state/base/request.h"

Request tellLoss(const Request& order);
// It may have been carried out all the same: the screens that hear the message then show that.
Request tellLoss(const Request& order, MessageName refresh, const Table& data = {});
// Tells him at once; what is lost at the same time is one loss to him.
void tellLoss();
// He hears nothing: it is asked again, what he has looked at is noted, or its screen tells him.
Request hideLoss(const Request& order);
// For who hears the loss and finds that the order has been carried out: he shows that instead.
void hideLoss();
