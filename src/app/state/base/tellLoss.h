// For what the player orders from a screen that closes at once: he hears when no answer came.
//
//   tellLoss(playerCity().upgradeBuildReq(slot, mode, bid));
#pragma once

#include "app/state/base/request.h"

Request tellLoss(const Request& order);
// It may have been carried out all the same: the screens that hear the message then show that.
Request tellLoss(const Request& order, MessageName refresh, const Table& data = {});
