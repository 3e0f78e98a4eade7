// For requests whose refusal would mislead the player in the usual words: who asks tells him more.
#pragma once

#include "app/state/base/request.h"

Request explainsRefusal(const Request& request);
// The player isn't told that the server fails: he has heard it before, or never asked for this.
Request hidesFailure(const Request& request);
// For what nobody waits for, such as a note of what the player has looked at: he hears neither that
// no answer came nor that the server fails.
Request quietly(const Request& request);
// It may have been noted all the same: marks that the message refreshes go then, too.
Request quietly(const Request& request, MessageName refresh, const Table& data = {});
