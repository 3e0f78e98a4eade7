// Whether the player's kingdom is under maintenance, according to a service separate from the game
// server.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Asks the service about a kingdom, by default the one chosen at the login; `time` is sent along
// and defaults to now. If the kingdom is under maintenance, the player returns to the login and is
// told why. Otherwise MESSAGE_NO_MAINTAIN is sent and the function called. A failed request has no
// effect. Always returns false.
bool VornDPostCheckMaintain(KingdomId kid = {}, std::optional<double> time = {},
                            Fn<void()> noMaintainCallback = {});
// Shows the maintenance notice if there is one.
void VornDHttpMaintainReq(KingdomId kid = {}, std::optional<double> time = {});
