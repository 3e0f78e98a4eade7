// For requests whose refusal would mislead the player in the usual words: who asks tells him more.
#pragma once

#include "app/state/base/request.h"

Request explainsRefusal(const Request& request);
// Asks what the server has failed to answer before: the player isn't told each time.
Request hidesFailure(const Request& request);
