// What the player is told when a request is lost or refused, or when the server fails. The kind of
// the request decides that (order.h); these functions are for the exceptions.
#pragma once

#include "app/state/base/request.h"

// For a question that is sent later than the player's tap: tells them of a loss, even if the screen
// has closed.
//
//   tellLoss(module<lordInfoCtrl>().getLordInfoByUid(uid, kingdomId, {}));
Request tellLoss(const Request& request);
// Tells the player of a loss, for callbacks that decide themselves whether to do so. Several losses
// at the same time are reported as one.
void tellLoss();
// Doesn't tell the player of a loss: the request is sent again, or its screen tells them.
Request hideLoss(const Request& request);
// Tells the player neither of a loss nor of a failure, for a question that nobody waits for.
Request quietly(const Request& request);
// Doesn't show the usual text of a refusal, which would mislead the player: the caller explains the
// refusal instead.
Request explainsRefusal(const Request& request);
