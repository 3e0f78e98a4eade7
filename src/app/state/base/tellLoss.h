// For what the player orders: he hears when no answer came, also if its screen has closed.
//
//   tellLoss(playerCity().upgradeBuildReq(slot, mode, bid));
#pragma once

#include "app/state/base/request.h"

Request tellLoss(const Request& order);
// It may have been carried out all the same: the screens that hear the message then show that.
Request tellLoss(const Request& order, MessageName refresh, const Table& data = {});
