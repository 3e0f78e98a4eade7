// For requests whose usual refusal text would mislead the player: the caller explains the refusal
// instead.
#pragma once

#include "app/state/base/request.h"

Request explainsRefusal(const Request& request);
