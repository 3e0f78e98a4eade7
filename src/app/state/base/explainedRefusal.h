// For requests whose usual refusal text would mislead the player: the caller explains the refusal
// instead.
#pragma once

#include "app/state/base/request.h"

Request explainsRefusal(const Request& request);
// Doesn't tell the player that the server failed: they already know, or never asked for this.
Request hidesFailure(const Request& request);
// For requests that nobody waits for, such as a note of what the player has looked at. Tells the
// player neither that the answer was lost nor that the server failed.
Request quietly(const Request& request);
// If the answer is lost, sends `refresh`: the server may have received the note all the same, and
// marks that depend on it then disappear.
Request quietly(const Request& request, MessageName refresh, const Table& data = {});
